/*
 * Settles which language the game uses and applies what depends on it. The choice is kept as a
 * name in LocalData::Language; GetLanguageCode turns it into a code, GetLanguageRow into a table
 * row, and the font and culture steps read that row. LoadLanguage therefore has to run before
 * them, and without a row they do nothing.
 */
#include "data/shown/Language.h"

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/text/Text.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/settings/GamePath.h"
#include "data/shown/Amount.h"
#include "data/shown/CultureInfo.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_FONT_INFO.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Device.h"
#include "engine/Widgets.h"

namespace game {

// Called for each text, so the stored name is only parsed when it has changed.
eLANGUAGE_CODE Language::GetLanguageCode() {
    const std::string& name = LocalData::Language;
    if (m_currentLanguageCode == eLANGUAGE_CODE::NONE || m_currentName != name) {
        m_currentName = name;
        // A name that isn't a language code counts as Korean.
        m_currentLanguageCode = ParseEnum<eLANGUAGE_CODE>(name).value_or(eLANGUAGE_CODE::KOR);
    }
    return m_currentLanguageCode;
}

const LanguageRow* Language::GetLanguageRow() {
    return COMMON_LANGUAGE_INFO::Instance().GetTABLE(GetLanguageCode());
}

// Every device language that isn't listed, English among them, ends as ENG.
eLANGUAGE_CODE Language::GetSystemLanguageEnum() {
    using engine::SystemLanguage;
    static constexpr struct {
        SystemLanguage device;
        eLANGUAGE_CODE code;
    } kLanguages[] = {
        {SystemLanguage::Korean, eLANGUAGE_CODE::KOR},     {SystemLanguage::ChineseSimplified, eLANGUAGE_CODE::ZHO},
        {SystemLanguage::Japanese, eLANGUAGE_CODE::JPN},   {SystemLanguage::ChineseTraditional, eLANGUAGE_CODE::NAN},
        {SystemLanguage::German, eLANGUAGE_CODE::GER},     {SystemLanguage::French, eLANGUAGE_CODE::FRA},
        {SystemLanguage::Indonesian, eLANGUAGE_CODE::IND}, {SystemLanguage::Spanish, eLANGUAGE_CODE::SPA},
        {SystemLanguage::Portuguese, eLANGUAGE_CODE::POR}, {SystemLanguage::Thai, eLANGUAGE_CODE::THA},
        {SystemLanguage::Italian, eLANGUAGE_CODE::ITA},    {SystemLanguage::Turkish, eLANGUAGE_CODE::TUR},
        {SystemLanguage::Arabic, eLANGUAGE_CODE::ARA},     {SystemLanguage::Vietnamese, eLANGUAGE_CODE::VIE},
        {SystemLanguage::Russian, eLANGUAGE_CODE::RUS},
    };
    for (const auto& language : kLanguages) {
        if (language.device == engine::device().language) return language.code;
    }
    return eLANGUAGE_CODE::ENG;
}

std::string Language::GetLanguageFolder(eLANGUAGE_CODE code) {
    const auto name = EnumName(code);
    // NONE and END are members of the enum but not languages, so they have no folder even if they
    // have a name.
    if (name.empty() || code == eLANGUAGE_CODE::NONE || code == eLANGUAGE_CODE::END) return {};
    return "language/" + ToLower(name) + "/";
}

void Language::LoadLanguage() {
    const auto& languages = COMMON_LANGUAGE_INFO::Instance();
    if (!languages.Loaded()) return;  // can't tell yet whether the player's choice is usable
    // An earlier choice stands only while the table still calls it usable; otherwise the device's
    // language is taken as on a first start.
    if (LocalData::InitializedLanguage && languages.IsUsableLanguage(LocalData::Language)) return;
    const std::string device = languages.GetSystemLanguage(engine::device().language);
    LocalData::Language = languages.IsUsableLanguage(device) ? device : LocalData::DefaultLanguage();
    LocalData::InitializedLanguage = true;
}

void Language::LoadLanguageFont() {
    const LanguageRow* const row = GetLanguageRow();
    const auto* const font = row ? CLIENT_FONT_INFO::Instance().GetFONT(row->FONT_TYPE) : nullptr;
    // LoadFont keeps the path of the font it loaded in DefaultFontPath, so a font already loaded
    // for the title screen isn't loaded a second time.
    if (font && font->FullPath != LocalData::DefaultFontPath.Value()) LoadFont(font->FullPath);
}

void Language::TryLoadLanguageFontWithoutQDT() {
    std::string path = LocalData::DefaultFontPath;
    // Without a stored path only a Japanese device gets a font here; for others the path stays
    // empty and LoadFont returns at once.
    if (path.empty() && engine::device().language == engine::SystemLanguage::Japanese) {
        path = std::string(GamePath::Font) + "/NotoSansCJKjp-Medium";
    }
    LoadFont(path);
}

// A font that can't be loaded is forgotten, so that the next start doesn't try it again.
void Language::LoadFont(std::string_view path) {
    // Returning here leaves DefaultFontPath as it was, so an empty path doesn't erase the stored
    // one.
    if (path.empty() || !ResourcesEx::GetFont("font_standard")) return;
    LocalData::DefaultFontPath = ResourcesEx::Load(path) ? path : "";
}

void Language::LoadLanguageCulture() {
    const LanguageRow* const row = GetLanguageRow();
    if (!row) return;
    Util::SetCultureInfoName(row->TRANS_CODE);
    // The unit texts are looked up now and handed over as they are, so the texts of the new
    // language must be loaded first, and a change of language needs this call again.
    Util::SetCultureNumGroupSpec(row->NUMGROUP_SIZE,
                                 {Util::Text("COMMON_UNITNUMBER_K"), Util::Text("COMMON_UNITNUMBER_M"),
                                  Util::Text("COMMON_UNITNUMBER_B"), Util::Text("COMMON_UNITNUMBER_T")});
    Label::isRTLLanguage = row->LANGUAGE_RTL;
}

}  // namespace game
