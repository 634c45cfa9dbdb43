/*
 * Looks up a key without the blanks around it; a blank key gives an empty text.
 */
#include "data/LocalizedText.h"

#include "core/Text.h"
#include "data/QdtText.h"

namespace game::Util {

std::string Text(std::string_view textKey) {
    const std::string_view key = Trim(textKey);
    if (key.empty()) return {};
    return std::string(QdtText::GetText(key).value_or(key));
}

}  // namespace game::Util
