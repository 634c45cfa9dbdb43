/*
 * Reads data files as raw bytes or as decoded text. The public functions choose the path type, and
 * Read turns it into a path and loads from the built-in resources or from disk. Failures travel
 * back inside the Result, and AsText passes them on unchanged.
 */
#include "data/Loader.h"

#include "core/File.h"
#include "data/DataFile.h"
#include "data/GamePath.h"
#include "data/NBuildSettings.h"
#include "engine/Log.h"

namespace game::Loader {

// Logs the failure as well as returning it, so that it can be seen even when a caller drops the
// error.
static Result<std::string> Missing(const std::string& path, const char* why) {
    engine::log(path + why);
    return Error(path, why);
}
static Result<std::string> Read(std::string_view filePath, GamePath::PathType type) {
    const std::string path = GamePath::GetDataFilePath(filePath, type);
    // An empty path means that the name was refused. It must end here, or the resource branch
    // would go on with the bare folder.
    if (path.empty()) return Error("no data file: ", filePath);
    if (GamePath::ConvertLoadingType(type) == GamePath::LoadingType::RESOURCES) {
        auto content = ReadFile("assets/resources/" + path);
        // Whatever the reason for the failure was, the caller gets this one message.
        return content ? std::move(content) : Missing(path, " can't load from Resources.");
    }
    if (!std::filesystem::is_regular_file(path)) return Missing(path, " does not exist.");
    return Util::GetFileStream(path);
}
static Result<std::string> AsText(Result<std::string> content) {
    if (content) *content = Util::DecodeText(std::move(*content));
    return content;
}

Result<std::string> ReadAllBytes(std::string_view filePath) {
    return Read(filePath, GamePath::PathType::PATCHED);
}
Result<std::string> ReadAllText(std::string_view filePath) {
    return AsText(Read(filePath, GamePath::PathType::PATCHED));
}
Result<std::string> ReadFixedText(std::string_view filePath) {
    return AsText(Read(filePath, GamePath::PathType::FIXED));
}

}  // namespace game::Loader
