#pragma once

#include "art/Easel.h"

namespace art {

// One picture and its place in an atlas.
struct Spot {
    int x = 0, y = 0, width = 0, height = 0;
};

// Finds places that don't touch in a sheet that is as small as can be; throws if one page can't hold them.
// Gives the sheet's size last.
std::vector<Spot> pack(std::vector<Spot> spots);

// Paints a sheet of pictures and writes it below the folder, with its description if it has one.
void writePictures(const Sheet& sheet, Easel& easel, const std::filesystem::path& folder);

// Writes a bitmap font: its letters in white, and a description of where they are and how they stand
// together.
void writeFont(const Sheet& sheet, const std::filesystem::path& folder);

// The pictures beside one another on the stage's light, to look at: with their names, or in the sheet of all
// looks with the words that make them. What one page can't hold goes on to FILE-2.png and so on.
void writeSheet(const Sheet& sheet, const std::filesystem::path& file);

void writePicture(const Canvas& canvas, const std::filesystem::path& file); // JPEG for .jpg, else PNG

} // namespace art
