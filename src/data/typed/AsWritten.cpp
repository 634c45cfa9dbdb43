#include "data/typed/AsWritten.h"

#include "engine/TextPrinter.h"

namespace game {

std::string Util::AsWritten(std::string_view text) {
    static constexpr std::string_view kNothingSeen = "\u200B";  // has no width, and no mark begins with it
    std::string plain;
    for (std::size_t at = 0; at < text.size(); ++at) {
        plain += text[at];
        if (engine::markupLength(text, at) > 0) plain += kNothingSeen;
    }
    return plain;
}

}  // namespace game
