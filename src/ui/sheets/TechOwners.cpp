// Implements the owners of a research tree: the player's laboratory, his commander and his guild.
#include "core/text/Format.h"
#include "data/rows/IQDT.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/player/Prices.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/RuntimeData.h"
#include "requests/Base.h"
#include "ui/base/NextUpgrade.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/guild/GUI_GuildDonationInfoPopup.h"
#include "ui/guild/GUI_GuildTechPreInfoPopup.h"
#include "ui/player/GUI_TacticsPopups.h"
#include "ui/sheets/TechTreeSheet.h"
#include "ui/system/GUIScene.h"

namespace game {

// Gives a level for every kind, unlike GuildTechs, which gives none for a research without data.
std::optional<std::int64_t> LabTechs::LevelOf(std::int64_t kind) const {
    return User::LabContainer().GetLevel(static_cast<std::int32_t>(kind));
}
std::int64_t LabTechs::HighestOf(std::int64_t kind) const {
    return COMMON_LAB_INFO::Instance().GetMaxLevel(kind);
}
const IQDTTechTreeObject* LabTechs::RowOf(std::int64_t kind, std::int64_t level) const {
    return COMMON_LAB_INFO::Instance().GetTABLE(kind, level);
}
// A level without a table row has no skills, so callers get an empty list and need no null check.
List<ObjID> LabTechs::SkillsOf(std::int64_t kind, std::int64_t level) const {
    const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, level);
    return row ? row->Skills : List<ObjID>();
}
TechOwner::Look LabTechs::LookOf(std::int64_t kind) const {
    const auto* const row = COMMON_LAB_INFO::Instance().GetDEFAULT(kind);
    if (!row) return {};
    const std::string name = Util::Text(row->Name);
    // With ShowKIND on, the kind follows the name, as in "Steel(12)".
    return {User::LabContainer().ShowKIND ? name + "(" + std::to_string(kind) + ")" : name, row->Icon, row->Desc};
}
bool LabTechs::IsHook(std::int64_t kind, std::int64_t level) const {
    const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(kind, level);
    return row && row->IsHook;
}
// Empty while no research of this kind is running. The part is the share of time that is left, so
// it shrinks from 1 to 0: with 150 left of 600 it is 0.25.
std::optional<TechOwner::Progress> LabTechs::ProgressOf(std::int64_t kind) const {
    const auto work = Util::ResearchOf(kind);
    if (!work) return {};
    // A work that has run out but isn't finished yet may have a negative rest, which must reach
    // neither the text nor the part.
    const std::int64_t left = std::max<std::int64_t>(UserTimedTaskManager::GetRemainedTime(work.get()), 0);
    // The free text appears as soon as the rest would cost less than 1 gold, which can be before
    // the time is up. This asks for the remaining time with the extra flag, unlike the time shown.
    const bool isFree = Util::TimeToGold(UserTimedTaskManager::GetRemainedTime(work.get(), true) / 1000) < 1;
    return Progress{isFree ? Util::Text("COMMON_UI_TEXT_ACCELERATOR_FREE")
                           : Util::TimeSpanToDigitalString(TimeSpan(left), {.absolutely = true}),
                    work->Duration() > 0 ? static_cast<float>(left) / static_cast<float>(work->Duration()) : 0};
}
// A touch on a research whose time is up asks the server to finish it. If `touched` is false, or
// time is left, the research is opened instead, even when its label already says that finishing is
// free.
void LabTechs::Open(const TechNode& node, bool touched) const {
    const auto work = Util::ResearchOf(static_cast<std::int64_t>(node.kind));
    if (touched && work && UserTimedTaskManager::GetRemainedTime(work.get(), true) < 1) {
        SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work->MyObjID);
    } else {
        Util::OpenResearch(static_cast<std::int32_t>(node.kind));
    }
}

// Levels belong to the slot this object was made for, which need not be the selected one.
std::optional<std::int64_t> CommanderTechs::LevelOf(std::int64_t kind) const {
    return User::CommanderPresetContainer().GetLevel(m_slot, static_cast<std::int32_t>(kind));
}
void CommanderTechs::Open(const TechNode& node, bool) const {
    if (m_slot != User::CommanderPresetContainer().SelectedSlotNo()) return;  // other slots can only be looked at
    const GUI_TacticsCategoryPopup::PARAM tactic{m_slot, static_cast<std::int32_t>(node.kind)};
    // The game:: prefix is needed because the method Open hides the function template of the same
    // name. The casts to void let both branches have one type, whatever the two calls return.
    node.IsActive() ? void(game::Open<GUI_TacticsCategoryPopup>(tactic))
                    : void(game::Open<GUI_TacticsCategoryInfoPopup>(tactic));
}

// No data means that the guild has no level in this research; ProgressOf counts that as 0.
std::optional<std::int64_t> GuildTechs::LevelOf(std::int64_t kind) const {
    const auto research = MyGuild::GuildResearchContainer().GetDataByKIND(kind);
    return research ? std::optional<std::int64_t>(research->LV) : std::nullopt;
}
std::int64_t GuildTechs::HighestOf(std::int64_t kind) const {
    return COMMON_GUILD_RESEARCH_INFO::Instance().GetMaxLevel(kind);
}
const IQDTTechTreeObject* GuildTechs::RowOf(std::int64_t kind, std::int64_t level) const {
    return COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(kind, level);
}
List<ObjID> GuildTechs::SkillsOf(std::int64_t kind, std::int64_t level) const {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(kind, level);
    return row ? row->Skills : List<ObjID>();
}
TechOwner::Look GuildTechs::LookOf(std::int64_t kind) const {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(kind);
    if (!row) return {};
    const std::string name = Util::Text(row->Name);
    const bool showsKind = MyGuild::GuildResearchContainer().ShowKIND;
    return {showsKind ? name + "(" + std::to_string(kind) + ")" : name, row->Icon, row->Desc};
}
// Only the research that is open in its category has progress, and only for the level right after
// the learned one. At level 3 the open id must carry 4, and if 3 is the highest level the result
// is empty.
std::optional<TechOwner::Progress> GuildTechs::ProgressOf(std::int64_t kind) const {
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(kind);
    const ObjID open = MyGuild::GuildResearchContainer().GetOpenKIND(row ? row->Category : 0);
    const std::int64_t next = LevelOf(kind).value_or(0) + 1;
    if (static_cast<std::int64_t>(open.KIND()) != kind || open.Value1() != next || next > HighestOf(kind)) return {};
    const float part =
        MyGuild::GuildResearchContributeContainer().GetLabProgressValue(kind, static_cast<std::int32_t>(next));
    // The part is a fraction and the text a percentage with one decimal: 0.425 reads "42.5%".
    return Progress{*Format("{0:f1}%", part * 100), part};
}
// On the invasion server a touch does nothing. Elsewhere a research being learned leads to the
// donations, and one in another state to its description.
void GuildTechs::Open(const TechNode& node, bool) const {
    if (RuntimeData::IsInInvasionServer()) return;
    const auto kind = static_cast<std::int64_t>(node.kind);
    // A finished research shows its highest level again: 3 of 5 gives 4, and 5 of 5 stays 5.
    const std::int64_t next = std::min(node.level + 1, node.highest);
    if (node.state == TechNode::State::Learning) {
        game::Open<GUI_GuildDonationInfoPopup>({.research = kind, .level = next});
    } else {
        game::Open<GUI_GuildTechPreInfoPopup>({kind, next});
    }
}

}  // namespace game
