// The language that the player reads. What differs between languages stands in COMMON_LANGUAGE_INFO.
//     Language::Instance().SetLanguage(eLANGUAGE_CODE::KOR);
#pragma once
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/TSingleton.h"

namespace game {

struct LanguageRow;

class Language final : public TSingleton<Language> {
public:
    eLANGUAGE_CODE GetLanguageCode();
    const LanguageRow* GetLanguageRow();                        // null until the table is there
    static eLANGUAGE_CODE GetSystemLanguageEnum();              // the device's; English when the game hasn't got it
    static std::string GetLanguageFolder(eLANGUAGE_CODE code);  // "language/eng/"; empty for none

    // At once, with all that is on the screen. False, and no change, when there are no texts in that language.
    bool SetLanguage(eLANGUAGE_CODE code);

    // At the start, in this order; the first also before the tables of the patch are there.
    void LoadLanguage();  // chooses it: what the player set, or the device speaks
    void LoadLanguageFont();
    void LoadLanguageCulture();  // how numbers are written

    void TryLoadLanguageFontWithoutQDT();  // for the title screen: the last one
    void LoadFont(std::string_view path);

private:
    friend TSingleton;
    Language() = default;

    std::string m_currentName;  // which m_currentLanguageCode stands for
    eLANGUAGE_CODE m_currentLanguageCode{};
};

}  // namespace game
