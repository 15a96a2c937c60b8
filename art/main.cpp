#include "art/Output.h"
#include "art/Studio.h"
#include "art/paint/Icons.h"

#include <iostream>

// paint [--version ASSETS_VERSION]   makes what changed
// paint --sheet FILE.png             every look on one sheet
int main(int argc, char** argv) {
    art::Studio studio;
    std::string sheet;
    for (int i = 1; i + 1 < argc; i += 2)
        (argv[i] == std::string("--sheet") ? sheet : studio.version) = argv[i + 1];
    try {
        if (sheet.empty()) {
            if (int made = art::makeAll(studio)) std::cout << "Made " << made << " files of art\n";
        } else {
            art::usePackages(studio.source / "node_modules");
            for (auto& table : art::readTables(studio.source / "tables"))
                if (table.kind == "sheet") art::writeSheet(table, sheet);
        }
    } catch (const std::exception& error) {
        std::cerr << "paint: " << error.what() << "\n";
        return 1;
    }
}
