// Turns the samples of a folder into the files that the client reads: write_tables SAMPLES OUTPUT
#include <cstdio>
#include <exception>
#include <filesystem>

#include "core/File.h"
#include "data/TableLayout.h"
#include "tools/TableWriter.h"

using namespace game;

int main(int count, char** arguments) {
    if (count != 3) return std::fputs("write_tables SAMPLES OUTPUT\n", stderr), 2;
    try {
        const std::filesystem::path samples = arguments[1], output = arguments[2];
        for (const TableLayout* const layout : AllTables()) {
            // A table without a sample is an empty one.
            const auto sample = ReadFile(samples / (std::string(layout->name) + ".txt"));
            const std::string text = WriteTableText(*layout, sample ? *sample : "");
            const std::string file = (output / layout->file).string();
            const std::unique_ptr<Table> table = layout->make();
            table->LoadText(text, layout->file);
            auto written = WriteFile(file + ".qdt", text);
            if (written && layout->hasBinaryForm) written = WriteFile(file + "_b.qfb", WriteTableBinary(*table));
            if (!written) throw std::runtime_error(written.Why());
        }
    } catch (const std::exception& failure) {
        return std::fprintf(stderr, "%s\n", failure.what()), 1;
    }
}
