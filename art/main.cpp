#include "art/Output.h"
#include "art/Studio.h"
#include "art/paint/Icons.h"

#include <cstdlib>
#include <iostream>

namespace {

void show(const art::Studio& studio, const std::string& file, const std::string& path,
          const std::string& word) {
    art::usePackages(studio.source / "node_modules");
    art::Sheet shown;
    for (auto& sheet : art::readTables(studio.source)) {
        if (sheet.kind == "sounds" || sheet.kind == "font" || sheet.path.find(path) == std::string::npos)
            continue;
        if (shown.kind == "atlas" || shown.kind == "model") break;
        for (auto& row : sheet.rows)
            if ((row.where + " " + row.name).find(word) != std::string::npos) {
                shown.kind = sheet.kind;
                shown.rows.push_back(row);
            }
    }
    if (shown.rows.empty()) throw std::runtime_error("there are no such pictures");
    art::writeSheet(shown, std::filesystem::absolute(file));
}

} // namespace

/// `paint` makes what changed; with ART_ONLY=TEXT, only the files whose paths hold that.
/// `paint --sheet FILE.png` lays every look on one sheet.
/// `paint --sheet FILE.png PATH [WORD]` shows the first atlas whose path holds PATH, or all such single
/// pictures; with a WORD, only those whose name or table file holds it.
int main(int argc, char** argv) {
    art::Studio studio;
    if (const char* only = std::getenv("ART_ONLY")) studio.only = only;
    studio.progress = [](size_t made, size_t due) {
        if (made % 10 == 0)
            std::cout << "[" << made << "/" << due << "] Making pictures and sounds" << std::endl;
    };
    try {
        if (argc >= 3 && argv[1] == std::string("--sheet"))
            show(studio, argv[2], argc > 3 ? argv[3] : "sheet", argc > 4 ? argv[4] : "");
        else if (const int made = art::makeAll(studio))
            std::cout << "Made " << made << " files of art\n";
    } catch (const std::exception& error) {
        std::cerr << "paint: " << error.what() << "\n";
        return 1;
    }
}
