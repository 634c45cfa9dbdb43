// Texts and bytes that come with the program, from `resources` in its assets folder. From any thread.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// By path, with or without the file's ending: "qdt/language/eng/text_fixed". Empty when there is none.
std::optional<std::string> textResource(std::string_view path);
std::optional<std::string> byteResource(std::string_view path);

}  // namespace engine
