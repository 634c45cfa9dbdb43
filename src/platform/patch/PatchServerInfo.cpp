/*
 * Fills the three settings structures from texts that the reader has already parsed. Each Load
 * overwrites the fields of its own structure and shares no state with the others. Language
 * selection also depends on the device: its language is turned into a name, which is then looked
 * up in the server's table of codes.
 */
#include "platform/patch/PatchServerInfo.h"

#include "core/text/Text.h"
#include "data/settings/NBuildSettings.h"
#include "data/settings/NDataReader.h"
#include "engine/Device.h"

namespace game::QPatch {

void SystemInfo::Load(const NDataReader& reader) {
    const NDataSection info = reader["SystemInfo"];
    maxPatchLevel = info["maxPatchLevel"];
    defaultPatchLevel = info["defaultPatchLevel"];
    timeoutLimitSec = info["timeoutLimitSec"];
    retryTerm = info["retryTerm"];
    // A build that contains files of its own already knows their version.
    if (ToLower(info.SectionString()).find("fullversion") != std::string::npos) {
        // A fullversion of 5 gives a default version of 4. The key is searched for in the
        // section's text first, because reading a missing key throws.
        defaultVersion = static_cast<float>(info["fullversion"]) - 1;
    } else if (!NBuildSettings::Instance().useBruteLoad) {
        // With useBruteLoad set and no fullversion, defaultVersion keeps the value it had before,
        // which is 0 in a new SystemInfo.
        defaultVersion = info["defaultVersion"];
    }
    const NDataSection option = reader["option"];
    useLangpack = option.ReadKeyDataNoException<bool>("uselangpack");
    usePrepack = option.ReadKeyDataNoException<bool>("usePrepack");
    useFileVerifier = option.ReadKeyDataNoException<bool>("useFileVerifier");
    downloadPatchlist = option.ReadKeyDataNoException<bool>("downloadpatchlist");
    usecheckclientversion = option.ReadKeyDataNoException<bool>("usecheckclientversion");
}

// The engine's names of languages, as the server writes them.
static std::string_view LanguageName(engine::SystemLanguage language) {
    // The position is the engine's number for the language, so 10 is "english". The order must
    // follow engine::SystemLanguage, and the names must stay in lower case, because LangInfo::Load
    // compares them with lowered text.
    constexpr std::string_view kNames[] = {
        "afrikaans",  "arabic",   "basque",  "belarusian",    "bulgarian",  "catalan",           "chinese",
        "czech",      "danish",   "dutch",   "english",       "estonian",   "faroese",           "finnish",
        "french",     "german",   "greek",   "hebrew",        "hungarian",  "icelandic",         "indonesian",
        "italian",    "japanese", "korean",  "latvian",       "lithuanian", "norwegian",         "polish",
        "portuguese", "romanian", "russian", "serbocroatian", "slovak",     "slovenian",         "spanish",
        "swedish",    "thai",     "turkish", "ukrainian",     "vietnamese", "chinesesimplified", "chinesetraditional"};
    const auto index = static_cast<std::size_t>(language);
    // A negative number turns into a huge index and so ends up as "unknown" too.
    return index < std::size(kNames) ? kNames[index] : "unknown";
}

void LangInfo::Load(const NDataReader& reader) {
    const NDataSection info = reader["LangInfo"];
    maxLangCode = info["maxLangCode"];
    defaultLangCode = info["defaultLangCode"];
    defaultVersion = info["defaultVersion"];
    // Set before the search, so a language without a row keeps the default code.
    systemLangCode = defaultLangCode;
    const std::string_view language = LanguageName(engine::device().language);
    for (const NDataRow& row : reader["langcode"]) {
        if (ToLower(row.GetColumn(1)) != language) continue;
        // The first matching row wins. If its first column holds no number, the default code is
        // used.
        systemLangCode = row.GetColumn<int>(0).value_or(defaultLangCode);
        break;
    }
}

void FileVerifierInfo::Load(const NDataReader& reader) {
    const NDataSection info = reader["FileVerifier"];
    useFileVerifier = info["use"].ToLower() == "true";
    const std::string modeName = info["mode"].ToLower();
    // Any other mode name leaves the mode unchanged, which is PACK in a new structure.
    if (modeName == "file") mode = FILEVERIFIERMODE::FILE;
    if (modeName == "pack") mode = FILEVERIFIERMODE::PACK;
    // Without this, a second Load would append its patterns to the old ones.
    verifyFolderList.clear();
    for (const NDataRow& row : reader["TargetFiles"]) verifyFolderList.push_back(ToLower(row.GetColumn(0)));
}

}  // namespace game::QPatch
