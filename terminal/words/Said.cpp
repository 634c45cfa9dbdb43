/*
 * Swaps English words for the German ones of the word files while the game is in German, and
 * otherwise hands back the same view.
 */
#include "terminal/words/Said.h"

#include "core/Enums.h"
#include "data/shown/Language.h"
#include "terminal/words/WordFiles.h"

namespace game {

std::string_view SaidWords(std::string_view english) {
    if (english.empty() || Language::Instance().GetLanguageCode() != eLANGUAGE_CODE::GER) return english;
    const std::string_view german = WordFiles::Instance().German(english);
    return german.empty() ? english : german;
}

}  // namespace game
