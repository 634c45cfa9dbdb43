/*
 * Resolves a relative path with GamePath, then reads from the built-in resources or from a file,
 * depending on the path type. The public functions differ only in the path type, the function that
 * reads the file and whether the result is decoded as text. Failures are logged here and also
 * returned, so callers needn't log them again.
 */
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
template <class Content>
static Result<Content> Read(std::string_view filePath, GamePath::PathType type,
                            Result<Content> (*read)(const std::string& fullPathName)) {
    const std::string path = GamePath::GetDataFilePath(filePath, type);
    if (path.empty()) return Error("no data file: ", filePath);
    // Resources bypass the read function, so they are neither restored nor looked up by a hashed
    // name.
    if (GamePath::ConvertLoadingType(type) == GamePath::LoadingType::RESOURCES) {
        auto resource = ReadResource(path);
        // The content moves into the result. Even MapAllBytes then returns bytes held in memory
        // instead of a mapped file.
        return resource ? Result<Content>(std::move(*resource)) : Failure{resource.Why()};
    }
    auto content = read(path);
    if (!content) QDebug::LogError(IsExistFile(path) ? "{0}" : "{1} does not exist.", content.Why(), path);
    return content;
}
static Result<std::string> AsText(Result<std::string> content) {
    // Decodes only after a successful read; an error passes through unchanged.
    if (content) *content = Util::DecodeText(std::move(*content));
    return content;
}

Result<std::string> ReadAllBytes(std::string_view filePath) {
    return Read(filePath, GamePath::PathType::PATCHED, Util::GetFileStream);
}
Result<FileBytes> MapAllBytes(std::string_view filePath) {
    return Read(filePath, GamePath::PathType::PATCHED, Util::MapFileStream);
}
static Result<std::string> ReadHashed(const std::string& fullPathName) {
    // Hashing comes after the path is resolved, because it replaces the file name and keeps the
    // folder.
    return Util::GetFileStream(Util::HashFileName(fullPathName));
}
Result<std::string> ReadAllText(std::string_view filePath) {
    // The flag is read at each call and affects only this function. ReadAllBytes and MapAllBytes
    // use plain names regardless.
    return AsText(Read(filePath, GamePath::PathType::PATCHED, FileNameEncryption ? ReadHashed : Util::GetFileStream));
}
Result<std::string> ReadFixedText(std::string_view filePath) {
    return AsText(Read(filePath, GamePath::PathType::FIXED, Util::GetFileStream));
}

}  // namespace game::Loader
