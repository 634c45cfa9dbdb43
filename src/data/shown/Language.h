// The language in which the player reads the game. COMMON_LANGUAGE_INFO tells what differs between languages.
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

    // Changes the language at once, also on the screen. False, without any change, if the language has no texts.
    bool SetLanguage(eLANGUAGE_CODE code);

    // Called at the start, in this order. LoadLanguage is also called earlier, before the patched tables are loaded.
    void LoadLanguage();  // takes the player's choice, or else the device's language
    void LoadLanguageFont();
    void LoadLanguageCulture();  // how numbers are written

    void TryLoadLanguageFontWithoutQDT();  // for the title screen: the font that was used last
    void LoadFont(std::string_view path);

private:
    friend TSingleton;
    Language() = default;

    std::string m_currentName;  // the name that m_currentLanguageCode stands for
    eLANGUAGE_CODE m_currentLanguageCode{};
};

}  // namespace game
