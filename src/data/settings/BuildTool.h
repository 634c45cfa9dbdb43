// What the tool that makes builds does with their settings, and how these look in a log: without passwords and keys.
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

std::string EmbededPath();  // of the text that lies in the application
// Puts another text into its place. False, and a line in the log, when it can't be read or isn't UTF-8.
bool Load(const std::string& fileName);
std::string_view BinaryExtension();  // of what is built: ".aab"
std::string OutputPath();            // where that goes; the folder is made

std::string ToString(const BS_Build& section);
std::string ToString(const BS_QPatch& section);
std::string ToString(const BS_ExcludeAtDataPath& section);
std::string ToString(const BS_PlayerSettings& section);
std::string ToString(const BS_WasURL& section);

}  // namespace BuildTool
}  // namespace game
