// Demonstrations on the console, for who wants to see how data is read and patched. In ./run, a player types
// "example text", "example time FILE", "example patch FOLDER URL" or "example list FILE FOLDER LEVEL".
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace game::Example {
using Printer = std::function<void(const std::string& line)>;

std::string MakeText();               // sectioned text, as settings are kept
void LoadText(const Printer& print);  // reads one, and shows its rows
void TimeLoading(const std::string& file, int count, const Printer& print);

void PatchOnce(std::string folder, std::string url);  // one run of the patcher, which tells how it goes on
// Shows what a patch list holds, and has the folder take that much data from the next run on.
void ListPatch(const std::string& listFile, const std::string& folder, int patchLevel, const Printer& print);

void Run(std::string_view words, const Printer& print);  // "text", or another one with what it takes

}  // namespace game::Example
