// Helpers for the tool that makes builds. They load its settings, name what it builds, and write the settings to a log
// without passwords and keys.
#pragma once
#include <string>
#include <string_view>

namespace game {
struct BS_Build;
struct BS_QPatch;
struct BS_ExcludeAtDataPath;
struct BS_PlayerSettings;
struct BS_WasURL;

namespace BuildTool {

std::string EmbededPath();  // path of the settings text inside the application
// Replaces the settings text by this file. False, with a line in the log, if the file can't be read or isn't UTF-8.
bool Load(const std::string& fileName);
std::string_view BinaryExtension();  // of the file that is built, such as ".aab"
std::string OutputPath();            // where the build goes; creates the folder

std::string ToString(const BS_Build& section);
std::string ToString(const BS_QPatch& section);
std::string ToString(const BS_ExcludeAtDataPath& section);
std::string ToString(const BS_PlayerSettings& section);
std::string ToString(const BS_WasURL& section);

}  // namespace BuildTool
}  // namespace game
