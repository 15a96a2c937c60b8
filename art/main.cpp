#include "art/Output.h"
#include "art/Studio.h"
#include "art/paint/Icons.h"

#include <iostream>

// paint                    makes what changed
// paint --sheet FILE.png   every look on one sheet
int main(int argc, char** argv) {
    art::Studio studio;
    const bool all = argc == 3 && argv[1] == std::string("--sheet");
    try {
        if (!all) {
            if (int made = art::makeAll(studio)) std::cout << "Made " << made << " files of art\n";
        } else {
            art::usePackages(studio.source / "node_modules");
            for (auto& table : art::readTables(studio.source / "tables"))
                if (table.kind == "sheet") art::writeSheet(table, argv[2]);
        }
    } catch (const std::exception& error) {
        std::cerr << "paint: " << error.what() << "\n";
        return 1;
    }
}
