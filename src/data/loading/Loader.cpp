#include "data/loading/Loader.h"

#include "core/QDebug.h"
#include "core/system/File.h"
#include "data/loading/DataFile.h"
#include "data/settings/GamePath.h"
#include "engine/Resources.h"

namespace game::Loader {

Result<std::string> ReadResource(const std::string& path) {
    if (auto content = engine::textResource(path)) return std::move(*content);
    QDebug::LogError("{0} can't load from Resources.", path);
    return Error(path, " can't load from Resources.");
}
static Result<std::string> Read(std::string_view filePath, GamePath::PathType type) {
    const std::string path = GamePath::GetDataFilePath(filePath, type);
    if (path.empty()) return Error("no data file: ", filePath);
    if (GamePath::ConvertLoadingType(type) == GamePath::LoadingType::RESOURCES) return ReadResource(path);
    auto content = Util::GetFileStream(path);
    if (!IsExistFile(path)) {
        QDebug::LogError("{0} does not exist.", path);
    } else if (!content) {
        QDebug::LogError("{0}", content.Why());
    }
    return content;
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
