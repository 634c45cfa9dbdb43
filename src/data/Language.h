// The language that the player reads.
#pragma once
#include <string>

#include "core/EnumsFwd.h"
#include "core/TSingleton.h"

namespace game {

class Language final : public TSingleton<Language> {
public:
    eLANGUAGE_CODE GetLanguageCode() const;
    void LoadLanguage();  // chooses it: what the player set, or the device speaks
    void LoadLanguageFont();
    void LoadLanguageCulture();                                 // how numbers are written
    static std::string GetLanguageFolder(eLANGUAGE_CODE code);  // "language/eng/"; empty for none

private:
    friend TSingleton;
    Language() = default;
};

}  // namespace game
