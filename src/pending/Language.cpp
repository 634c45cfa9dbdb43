#include "data/Language.h"

#include "core/Enums.h"
#include "pending/NotBuilt.h"

namespace game {

eLANGUAGE_CODE Language::GetLanguageCode() const {
    NotBuilt("Language::GetLanguageCode");
    return eLANGUAGE_CODE::ENG;  // what the client starts with before anyone chose
}

void Language::LoadLanguage() {
    NotBuilt("Language::LoadLanguage");
}
void Language::LoadLanguageFont() {
    NotBuilt("Language::LoadLanguageFont");
}
void Language::LoadLanguageCulture() {
    NotBuilt("Language::LoadLanguageCulture");
}

}  // namespace game
