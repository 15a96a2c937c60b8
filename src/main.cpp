/*
 * Reads the options and runs the application, or prints the answer that the options gave and ends
 * with its status.
 */
#include "gallery/Gallery.h"
#include "platform/app/Application.h"

#include <iostream>

int main(int count, char** arguments) {
    platform::Options options;
    if (const auto answer = options.read({arguments + 1, arguments + count})) {
        (answer->status == 0 ? std::cout : std::cerr) << answer->text;
        return answer->status;
    }
    // An exception from set-up, gallery or run ends the program with status 2.
    try {
        platform::Application application(options, "Bingo");
        if (!options.gallery.empty()) gallery::open(options.gallery, application.stage());
        return application.run();
    } catch (const std::exception& error) {
        std::cerr << error.what() << std::endl;
        return 2;
    }
}
