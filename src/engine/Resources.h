// Reads texts and bytes that come with the program, from `resources` in its assets folder. Any thread may call it.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The path may leave out the file's extension: "qdt/language/eng/text_fixed". Empty: there is no such file.
std::optional<std::string> textResource(std::string_view path);
std::optional<std::string> byteResource(std::string_view path);

}  // namespace engine
