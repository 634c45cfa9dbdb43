/*
 * Checks what the examples print for a text, for a file and for a name that they don't know.
 */
#include "data/DataFolder.h"
#include "debug/Example.h"

namespace game {
namespace {

TEST_F(DataFolder, ExamplesShowHowTextsAreRead) {
    std::vector<std::string> lines;
    const auto print = [&](const std::string& line) { lines.push_back(line); };
    Example::Run(" text", print);
    EXPECT_EQ(lines, (std::vector<std::string>{"1: 500 Food", "2: 250 Oil", "3: 125 Iron"}));
    Write("list.txt", Example::MakeText());
    // `lines` isn't cleared between the runs, so back() is the last line of the latest one.
    Example::Run("time " + folder + "/list.txt", print);
    EXPECT_TRUE(lines.back().starts_with("10 times: longest "));
    Example::Run("nonsense", print);
    EXPECT_EQ(lines.back(), "There are: text, time, patch, list.");
}

}  // namespace
}  // namespace game
