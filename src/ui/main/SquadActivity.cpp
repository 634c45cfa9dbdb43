/*
 * Turns the state of a march, or the host where a squad is stationed, into an icon, a text and an
 * optional clock. ActivityOf starts from a row of kMarches and then replaces the text where the
 * march itself tells more. ActivityAt goes by the host's category instead. In both, a state or
 * host without a case of its own gives a default SquadActivity, with Icon::None and no text.
 */
#include "ui/main/SquadActivity.h"

#include "data/shown/LocalizedText.h"
#include "model/User.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldRules.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"

namespace game {

using Icon = SquadActivity::Icon;

struct MarchLook {
    EnumFieldTaskState state;
    Icon icon;
    std::string_view textKey;
    bool hasClock;
};
// One row per state, since the search stops at the first match. An empty textKey leaves the text
// empty unless ActivityOf finds a better one.
static constexpr MarchLook kMarches[] = {
    {EnumFieldTaskState::GoToTarget, Icon::IsGoToWhere, "COMMON_UNIT_SLOT_MOVE", true},
    {EnumFieldTaskState::GoToRallyPoint, Icon::IsGoToWhere, "COMMON_UNIT_SLOT_MOVE", true},
    {EnumFieldTaskState::ReadyBattle, Icon::IsReadyBattle, "", false},
    {EnumFieldTaskState::BattleStartWait, Icon::IsReadyBattle, "COMMON_UNIT_SLOT_BATTLE_WAIT", false},
    {EnumFieldTaskState::BattleThreadWait, Icon::IsRunningBattle, "COMMON_UNIT_SLOT_BATTLE", false},
    {EnumFieldTaskState::CollectResource, Icon::IsResourceCollecting, "COMMON_UI_BOARD_TROOP_GATHER", true},
    {EnumFieldTaskState::Scout, Icon::IsScout, "GUILD_UI_STRING_04", true},
    {EnumFieldTaskState::WaitRally, Icon::IsSupporting, "COMMON_UNIT_SLOT_ASSEMBLE", true},
    {EnumFieldTaskState::CityWait, Icon::IsSupporting, "FIELD_UI_RESOURCE_STATE_4", false},
    {EnumFieldTaskState::Construct, Icon::IsConstructing, "COMMON_UI_BUTTON_BUILD", true},
    {EnumFieldTaskState::ComebackHome, Icon::IsComebackHome, "COMMON_UNIT_SLOT_RETURN", true},
};

// Whether the player can still take over the battle himself.
static bool CanEnter(const FieldTaskObj& march) {
    // Zero from CanFieldEnterBattle means that he may enter; it is asked only while the battle
    // still waits for someone to engage.
    return march.FieldTaskState == EnumFieldTaskState::BattleThreadWait &&
           march.EngageState == EnumBattleEngageState::WaitEngage &&
           Util::CanFieldEnterBattle(march.MyObjID, true) == 0;
}
SquadActivity ActivityOf(const FieldTaskObj& march) {
    const auto* const look = std::ranges::find(kMarches, march.FieldTaskState, &MarchLook::state);
    if (look == std::end(kMarches)) return {};
    // The times are copied even when hasClock is false, so check hasClock before using them.
    SquadActivity activity{look->icon, {}, look->hasClock, march.BeginTime, march.EndTime};
    std::string_view textKey = look->textKey;
    if (march.IsReadyBattle()) {
        // No number counts as 0. A march that is second in line gets number 2 and the waiting
        // text; with 0 the row's own text stays, which for ReadyBattle is none.
        activity.number = Field::FieldTaskContainer().GetReadyBattleNumber(march.MyObjID, false).value_or(0);
        if (activity.number > 0) textKey = "COMMON_UNIT_SLOT_BATTLE_WAIT";
    } else if (march.IsGotoTarget() && march.IsScout()) {
        // Only the text changes for a scout on its way; icon and clock stay those of the row.
        textKey = "GUILD_UI_STRING_04";
    } else if (CanEnter(march)) {
        textKey = "COMMON_UNIT_SLOT_BATTLE_DIRECT_DESC";
    }
    if (!textKey.empty()) activity.text = Util::Text(textKey);
    return activity;
}

SquadActivity ActivityAt(const ObjID& host, const ObjID& squad) {
    const auto support = [&] {
        const bool withOthers = User::SquadContainer().IsSquadSupport(squad);
        return SquadActivity{Icon::IsSupporting,
                             Util::Text(withOthers ? "GUILD_UI_STRING_14" : "COMMON_UI_BUTTON_STAY")};
    };
    switch (host.Category()) {
        case EnumCategory::IsleOutpost: {
            const auto outpost = Field::FieldObjectContainer().GetGlobalObjectData<FODIsleOutpost>(host);
            // An outpost that can't be found is treated like one that isn't being built.
            if (!outpost || outpost->Status != EnumOutpostStatus::Constructing) return support();
            return {Icon::IsConstructing, Util::Text("COMMON_UNIT_SLOT_BUILD"), true, outpost->TaskBeginTime,
                    outpost->TaskEndTime};
        }
        case EnumCategory::IsleUser:
        case EnumCategory::GuildBuilding:
            return support();
        case EnumCategory::City:
            return {Icon::IsSupporting, Util::Text("FIELD_UI_RESOURCE_STATE_4")};
        default:
            return {};
    }
}

std::string PortraitKeyOf(const FieldTaskObj* march, const std::vector<ObjID>& squads) {
    constexpr const char* kScouts = "SQUAD_STATUS_SLOT_SCOUT";
    if (march) {
        // With a march, `squads` is ignored. A march without attacking squads gets the scouts'
        // picture, too.
        const bool hasHero = !march->AttkSquads.empty() && !march->IsScout();
        return hasHero ? Util::GetSpriteToHeroPortraitRoundKey(static_cast<std::uint64_t>(march->MainHero)) : kScouts;
    }
    // Without a march the first squad decides; no squad, or no hero for it, falls back to the
    // scouts' picture.
    const auto hero = squads.empty() ? nullptr : User::HeroContainer().GetHeroBySquadID(squads.front());
    return hero ? Util::GetSpriteToHeroPortraitRoundKey(hero->MyObjID.KIND()) : kScouts;
}

}  // namespace game
