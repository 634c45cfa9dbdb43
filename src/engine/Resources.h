// Texts and bytes that come with the program, from `resources` in its assets folder. From any thread.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// By path, with or without the file's ending: "qdt/language/eng/text_fixed". Empty when there is none.
std::optional<std::string> textResource(std::string_view path);
std::optional<std::vector<std::uint8_t>> byteResource(std::string_view path);

}  // namespace engine
