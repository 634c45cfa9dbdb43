/*
 * Joins the guild's own progress in a research with the table that describes its levels, and
 * writes both to the labels.
 */
#include "ui/guild/GuildResearchPart.h"

#include <algorithm>

#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "ui/controls/Controls.h"

namespace game {

// A research that the guild has no data for counts as not complete.
bool GuildResearchPart::IsComplete(std::int64_t kind) {
    const auto research = MyGuild::GuildResearchContainer().GetDataByKIND(kind);
    return research && research->HasCompleted();
}
// Describes a level by the first of its skills only. A level without a row, skill or buff gives
// the text for empty.
static std::string EffectOf(std::int64_t kind, std::int64_t level) {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(kind, level);
    const IQDTBuff* const buff =
        row && !row->Skills.empty() ? COMMON_BUFF_INFO::Instance().GetQDTBuffData(row->Skills.front()) : nullptr;
    return buff ? Util::BuffValueToString(buff) : Util::Text("COMMON_UI_EMPTY");
}
void GuildResearchPart::Show(std::int64_t kind) const {
    const auto& table = COMMON_GUILD_RESEARCH_INFO::Instance();
    const auto* const look = table.GetDEFAULT(kind);
    const auto research = MyGuild::GuildResearchContainer().GetDataByKIND(kind);
    // Without data the level is 0, so the label reads 0/10 if the highest level is 10.
    const std::int64_t level = research ? research->LV : 0, highest = table.GetMaxLevel(kind);
    if (!look) return;
    Util::SpriteTo(spr_TechIcon, look->Icon);
    lbl_TechName->text = Util::Text(look->Name);
    lbl_TechLevel->text = *Format("{0}/{1}", level, highest);
    lbl_TechExplain->text = Util::Text(look->Desc);
    lbl_TechBeforeValue->text = EffectOf(kind, level);
    // At the highest level there is no next one, so std::min stays on it; the label is hidden
    // below in that case.
    lbl_TechAfterValue->text = EffectOf(kind, std::min(level + 1, highest));
    // The qualifier is needed: inside this method a plain Show would find only the member
    // function.
    game::Show(spr_Arrow, !IsComplete(kind));
    game::Show(lbl_TechAfterValue, !IsComplete(kind));
}

}  // namespace game
