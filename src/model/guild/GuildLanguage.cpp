/*
 * Supplies the languages and nations for finding guilds. Names come from the language table, and
 * the nation falls back from the player's stored choice to the phone's MCC.
 */
#include "model/guild/GuildLanguage.h"

#include "core/Enums.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "data/tables/COMMON_NATIONAL_FLAG_INFO.h"
#include "platform/sdk/ZQCorvaneSettings.h"

namespace game {

std::span<const eLANGUAGE_CODE> Util::GetGuildUseLanguageTypeList() {
    using enum eLANGUAGE_CODE;
    // Static, because the returned span only points to the array.
    static constexpr eLANGUAGE_CODE kLanguages[] = {NONE, KOR, ENG, ZHO, JPN, NAN, FRA, GER, IND, THA, ARA};
    return kLanguages;
}
std::string Util::GetLanguageName(int language) {
    if (language == 0) return Text("COMMON_LANGUAGE_ALL");
    const auto* const row = COMMON_LANGUAGE_INFO::Instance().GetTABLE(std::int64_t{language});
    // A language without a row gives an empty name.
    return row ? Text(row->TextKey2) : "";
}

int Util::GetNationalityOfPhone() {
    const auto code = ParseNumber<std::int32_t>(ZQCorvaneSettings::MCC);
    const auto* const row = code ? COMMON_NATIONAL_FLAG_INFO::Instance().GetMCC(*code, 0) : nullptr;
    // An MCC that isn't a number or has no row gives 0.
    return row ? row->NationalKIND : 0;
}
int Util::GetLocalSelectedNationalityType() {
    constexpr int kLast = 89;
    const int chosen = LocalData::SelectedGuildListNationality;
    // Only values from 0 to 89 count as a choice, so -1 or 90 is replaced. The phone's nation is
    // stored, and if it is in range, later calls return it without asking the phone.
    if (chosen < 0 || kLast < chosen) LocalData::SelectedGuildListNationality = GetNationalityOfPhone();
    return LocalData::SelectedGuildListNationality;
}

}  // namespace game
