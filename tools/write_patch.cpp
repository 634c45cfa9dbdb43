// Turns readable sources into all that a patch server serves: write_patch ASSETS OUTPUT
#include <cstdio>
#include <exception>

#include "core/system/File.h"
#include "tools/PatchWriter.h"

int main(int count, char** arguments) {
    // The count includes the program's name, so two arguments make 3. Wrong usage exits with 2, a
    // failure below with 1.
    if (count != 3) return std::fputs("write_patch ASSETS OUTPUT\n", stderr), 2;
    try {
        // The whole site is built in memory first, so bad sources throw before any file is
        // written.
        const game::Files site = game::WritePatch({{.files = game::ReadPatchSources(arguments[1])}});
        for (const auto& [path, content] : site) {
            const auto written = game::WriteFile(std::filesystem::path(arguments[2]) / path, content);
            // Stops at the first failed write; files already written stay.
            if (!written) throw std::runtime_error(written.Why());
        }
    } catch (const std::exception& failure) {
        return std::fprintf(stderr, "%s\n", failure.what()), 1;
    }
}
