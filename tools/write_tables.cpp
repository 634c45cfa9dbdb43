// Turns the samples of assets/tables into the files that the client reads: write_tables ASSETS OUTPUT
#include <cstdio>
#include <exception>

#include "core/system/File.h"
#include "tools/TableWriter.h"

int main(int count, char** arguments) {
    if (count != 3) return std::fputs("write_tables ASSETS OUTPUT\n", stderr), 2;
    try {
        for (const auto& [path, content] : game::WriteTables(arguments[1])) {
            const auto written = game::WriteFile(std::filesystem::path(arguments[2]) / path, content);
            if (!written) throw std::runtime_error(written.Why());
        }
    } catch (const std::exception& failure) {
        return std::fprintf(stderr, "%s\n", failure.what()), 1;
    }
}
