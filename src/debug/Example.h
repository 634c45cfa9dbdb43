// Demonstrations on the console that show how data is read and patched. In ./run, type "example text", "example time
// FILE", "example patch FOLDER URL" or "example list FILE FOLDER LEVEL".
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace game::Example {
using Printer = std::function<void(const std::string& line)>;

std::string MakeText();               // sectioned text, the format of the settings
void LoadText(const Printer& print);  // reads such a text, and prints its rows
void TimeLoading(const std::string& file, int count, const Printer& print);

void PatchOnce(std::string folder, std::string url);  // runs the patcher once; it reports its progress
// Prints the files of a patch list, and sets how much data the folder takes from the next run on.
void ListPatch(const std::string& listFile, const std::string& folder, int patchLevel, const Printer& print);

void Run(std::string_view words, const Printer& print);  // `words`: one of the demonstrations, and what it takes

}  // namespace game::Example
