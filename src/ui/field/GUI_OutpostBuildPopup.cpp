/*
 * Collects what a new outpost needs and checks name and slots before the player picks the squads.
 * ShowAll lists the needs and enables the button once they are met. A touch then runs
 * ReasonAgainst, whose first objection is shown as a message. If there is none, the cell and the
 * name go on to OpenDeparture, so this code sends no build request itself.
 */
#include "ui/field/GUI_OutpostBuildPopup.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/typed/PlayerText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/Requirements.h"
#include "model/tasks/TaskSlots.h"
#include "model/troops/SquadRules.h"
#include "ui/field/OutpostNeeds.h"
#include "ui/messages/ToastMessage.h"
#include "ui/troops/OpenDeparture.h"

namespace game {

// The needs sheet and the table row both use this pair, so the costs listed belong to the outpost
// that is wanted.
constexpr std::int64_t kKind = 1, kLevel = 1;

void GUI_OutpostBuildPopup::OnBuilt() {
    using Me = GUI_OutpostBuildPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_LAB,
                         ID::DATA_BASE_INFO_FIELD_OBJECT});
    BindControlEvent(btn_Build, &Me::OnClickBuild);
    BindControlToOnPlaySfx(ipt_Name, kClickSound);
    needs.tellsLack = true;
    needs.wanted = ObjID(EnumCategory::IsleOutpost, kKind, kLevel, 1);
    needs.Bind(*this, [this] { return Param(m_param); });
}

static std::vector<Ptr<const FODIsleOutpost>> MyOutposts() {
    std::vector<Ptr<const FODIsleOutpost>> outposts;
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) {
        // Other kinds of isle fail the cast and are left out.
        if (auto outpost = std::dynamic_pointer_cast<const FODIsleOutpost>(isle)) outposts.push_back(outpost);
    }
    return outposts;
}
// A planned outpost takes a slot only once a march is on its way to build it.
static bool HasFreeSlot() {
    const auto marches = Field::FieldTaskContainer().GetMyData();
    const auto takesSlot = [&](const auto& outpost) {
        // With 2 slots, one outpost already begun and one planned without a march, only one counts
        // and a slot is free. Once a march heads for the planned one, both count and none is left.
        return outpost->Status != EnumOutpostStatus::None || std::ranges::any_of(marches, [&](const auto& march) {
                   return march->DefenderID == outpost->MyObjID && march->IsGotoTarget();
               });
    };
    return std::ranges::count_if(MyOutposts(), takesSlot) < Util::GetOutpostSlotCount();
}
// The number in a default name like "Kim_2": the lowest that no outpost has.
static int DefaultNumber() {
    const auto outposts = MyOutposts();
    int number = 1;
    // With numbers 1 and 3 taken the result is 2. The search stops one past the slot count: with 2
    // slots and both 1 and 2 taken, it is 3.
    while (number <= Util::GetOutpostSlotCount() && std::ranges::find(outposts, number, [](const auto& outpost) {
                                                        return outpost->nDefaultNameNumber;
                                                    }) != outposts.end()) {
        ++number;
    }
    return number;
}
static std::string DefaultName() {
    return User::UserName() + "_" + std::to_string(DefaultNumber());
}

void GUI_OutpostBuildPopup::Begin() {
    // Set here and not in ShowAll, which runs again whenever resources or items change and would
    // overwrite what the player has typed.
    ipt_Name->value = DefaultName();
}
void GUI_OutpostBuildPopup::ShowAll() {
    std::vector<Need> rows;
    const auto add = [&](const auto& ids) {
        for (const ObjID& id : ids) rows.push_back(OutpostNeed(id, " / "));
    };
    const auto* const row = COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(kKind, kLevel);
    // These come before the costs in the list. Meeting them enables the button but doesn't free a
    // slot, so ReasonAgainst checks the slots again.
    if (row && !HasFreeSlot()) {  // requirements for one more slot
        constexpr auto kSlots = BuffContents::EffectID(EnumBuffCategory::CapacityStructure, EnumCategory::IsleOutpost);
        if (const auto* const next = Util::GetClientRequirementConditionsQDT(kSlots)) add(next->Requirements);
    }
    if (row) {
        add(row->Consumptions);
        Util::SpriteTo(spr_Portrait, row->PortraitSpriteKey);
    }
    needs.Show(std::move(rows));
    // Name and troop slots aren't part of this; they are checked at the touch.
    SetUsable(btn_Build, needs.Met());
}

static std::string_view ReasonAgainst(const std::string& name) {
    if (!HasFreeSlot()) return "E_FIELD_OUTPOST_LIMIT_OVER";
    // Building takes a march, so a troop slot has to be free as well.
    if (Util::GetTroopSlotUseInfo().Count() >= Util::GetActiveTroopSlotCount()) {
        return "E_FIELD_TASK_WORKING_LIMIT_OVER";
    }
    const NameFault fault = FaultOfOutpostName(name);
    if (fault == NameFault::Length) return "E_FIELD_INVALID_OUTPOST_NAME_LENGTH";
    const bool isBad = fault != NameFault::None || Util::HasBannedWordInWord(name, Util::CheckFull::Yes);
    // The default name is exempt, since it contains the player's name, which he can't change here.
    // The length check above still applies to it.
    return isBad && name != DefaultName() ? "E_FIELD_INVALID_OUTPOST_BANNED_WORD" : "";
}
void GUI_OutpostBuildPopup::OnClickBuild() {
    const std::string name = ipt_Name->value;
    // On an objection the popup stays open, so the name can be corrected.
    if (const std::string_view reason = ReasonAgainst(name); !reason.empty()) {
        return void(ToastMessage::Show(Util::Text(reason)));
    }
    // A name of the player's own goes with number 0, which DefaultNumber never returns because it
    // starts at 1. Typing the default name by hand counts as the default.
    OpenDeparture(OutpostDeparture{
        .cell = m_param.cell, .name = name, .nameNumber = name == DefaultName() ? DefaultNumber() : 0});
    Close();
}

static const Named<GUI_OutpostBuildPopup> s_named;

}  // namespace game
