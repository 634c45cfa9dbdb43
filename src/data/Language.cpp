/*
 * Derives a language's folder from the name of its enum value, in lower case.
 */
#include "data/Language.h"

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/Text.h"

namespace game {

std::string Language::GetLanguageFolder(eLANGUAGE_CODE code) {
    const auto name = EnumName(code);
    // NONE and END have names but are no languages, so they need their own check.
    if (name.empty() || code == eLANGUAGE_CODE::NONE || code == eLANGUAGE_CODE::END) return {};
    return "language/" + ToLower(name) + "/";
}

}  // namespace game
