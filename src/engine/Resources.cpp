/*
 * Finds a resource file below the assets folder and returns its whole content. byteResource checks
 * the path, tries the known endings and reads the first match; textResource builds on it and only
 * strips a byte-order mark.
 */
#include "engine/Resources.h"

#include <filesystem>
#include <fstream>

#include "engine/Application.h"

namespace engine {

// Tried in this order, so a path with its full file name wins over one that needs an ending.
static constexpr const char* kEndings[] = {"", ".qdt", ".qfb", ".txt", ".json", ".xml", ".csv", ".bytes"};

std::optional<std::string> byteResource(std::string_view path) {
    const std::filesystem::path name(path);
    if (path.empty() || name.is_absolute()) return {};
    for (const auto& step : name) {
        if (step == "..") return {};  // some paths come from downloaded tables
    }
    const std::string file = assetsFolder() + "/resources/" + std::string(path);
    for (const char* ending : kEndings) {
        std::error_code failure;
        if (!std::filesystem::is_regular_file(file + ending, failure)) continue;
        std::string content(std::filesystem::file_size(file + ending, failure), '\0');
        std::ifstream stream(file + ending, std::ios::binary);
        // An empty file gives an empty text, while a failed read counts as no file.
        if (!stream.read(content.data(), static_cast<std::streamsize>(content.size()))) return {};
        return content;
    }
    return {};
}

std::optional<std::string> textResource(std::string_view path) {
    auto text = byteResource(path);
    if (text && text->starts_with("\xEF\xBB\xBF")) text->erase(0, 3);  // the byte-order mark isn't part of the text
    return text;
}

}  // namespace engine
