/*
 * Offers three resource buildings for a plot and sends the request to construct the chosen one.
 * One index links everything: the entry in kOffers, the group of widgets and m_chosen. Begin sets
 * the first choice from the parameter, Choose changes it and redraws, and OnClickBuild checks the
 * limits before it sends. The limits come from the table row for the present level of the
 * headquarters, both for each kind and for all kinds together.
 */
#include "ui/base/GUI_ResourcebuildingWindow.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// A building to choose and the key of the text that tells its yield.
struct Offer {
    eBuildingKind kind;
    std::string_view yieldKey;
};
// The order is that of the widgets and of the numbered sprites, so moving an entry means moving
// those too.
static constexpr Offer kOffers[GUI_ResourcebuildingWindow::kChoices] = {
    {eBuildingKind::FARM, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_11"},
    {eBuildingKind::IRONWORKS, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_13"},
    {eBuildingKind::BANK, "BASE_UI_RESOURCE_COMMON_DETAIL_DESC_14"},
};

void GUI_ResourcebuildingWindow::OnBuilt() {
    using Me = GUI_ResourcebuildingWindow;
    // Begin is handed over together with the parameter because it reads m_param.
    NeedParam(m_param, &Me::Begin);
    // The building data is named since the counts and limits shown depend on it.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_BUILDING});
    for (int i = 0; i < kChoices; ++i)
        BindControlEvent(choices[static_cast<std::size_t>(i)].btn_building, &Me::Choose, i);
    BindControlEvent(btn_build, &Me::OnClickBuild);
}
void GUI_ResourcebuildingWindow::Begin() {
    // Clears the choice of an earlier opening. The farm is then chosen at once, but only if both
    // the kind and the territory type differ from their default values.
    m_chosen = -1;
    if (m_param.buildingKind != eBuildingKind() && m_param.territoryObjectType != TerritoryObjectType()) Choose(0);
}
void GUI_ResourcebuildingWindow::OnRefreshed(const Param&, bool) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = m_param});
}
void GUI_ResourcebuildingWindow::OnClosed(bool) {
    Util::CloseToolTip();
}
std::string GUI_ResourcebuildingWindow::MainTitle() const {
    return Util::Text("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_01");
}

// What the headquarters allow

static const BuildingRow* Headquarters() {
    // Null when there is no headquarters building; the callers take that as a limit of zero.
    const auto castle = User::BuildingContainer().FindBuilding(eBuildingKind::HEAD_QUARTER);
    const auto& steps = COMMON_BUILDING_INFO::Instance();
    return castle ? steps.GetTABLE(static_cast<std::int64_t>(castle->BuildingKind()), castle->BuildingLevel) : nullptr;
}
// How many buildings of a kind stand and how many may. The default of 0 and 0 leaves no room, as
// built is not below limit.
struct Room {
    std::int64_t built = 0, limit = 0;
};
static Room RoomFor(eBuildingKind kind) {
    const BuildingRow* const row = Headquarters();
    // A local copy, or an empty list without a row, so the iterator found below stays valid until
    // the end.
    const auto limits = row ? row->ResourceBuildingLimitDetail : List<ObjID>();
    const auto limit = std::ranges::find(limits, static_cast<std::uint64_t>(kind), &ObjID::KIND);
    // A kind that the headquarters' row doesn't list allows no building.
    if (limit == limits.end()) return {};
    // In the limit list, KIND names the building and Value1 holds how many are allowed.
    return {static_cast<std::int64_t>(User::BuildingContainer().FindBuildingObjList(kind).size()), limit->Value1()};
}
static bool IsFull() {  // of all kinds together
    const BuildingRow* const row = Headquarters();
    std::int64_t built = 0;
    for (const Offer& offer : kOffers) built += RoomFor(offer.kind).built;
    // With a limit of 10, four farms, three ironworks and three banks are full, even if one kind
    // still has room of its own. Without a row the limit is 0, so the answer is yes.
    return built >= (row ? row->ResourceBuildingLimit : 0);
}
static std::int64_t FirstYield(eBuildingKind kind) {  // in an hour, for a new building
    // A temporary building that is never added to the player's own. With its levels set, it
    // computes the yield by the same method as a real one.
    ResourceBuildingObj field(BuildingContainer::IDOf(kind));
    field.BuildingLevel = 1;
    field.BuildingSubLevel = COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL;
    return field.GetHourlyHarvestValue();
}

void GUI_ResourcebuildingWindow::ShowAll() {
    // Builds the text keys from the number of the kind: a kind numbered 7 would give
    // BASE_KIND_7_NAME.
    const auto keyOf = [](eBuildingKind kind, std::string_view what) {
        return "BASE_KIND_" + std::to_string(static_cast<int>(kind)) + std::string(what);
    };
    for (int i = 0; i < kChoices; ++i) {
        const auto at = static_cast<std::size_t>(i);
        const auto [kind, yieldKey] = kOffers[at];
        const Choice& choice = choices[at];
        const Room room = RoomFor(kind);
        choice.lbl_buildingName->text = Util::Text(keyOf(kind, "_NAME"));
        // The sprites count from 1, so index 0 takes the one ending in 01.
        Util::SpriteTo(choice.spr_building, "SPR_OBJECT_CONSTRUCTION_0" + std::to_string(i + 1));
        choice.lbl_buildingCount->text = std::to_string(room.built) + "/" + std::to_string(room.limit);
        choice.lbl_harvestInfo->text =
            Util::TextFormat(yieldKey, Util::MakeAmountString(FirstYield(kind), {.fullset = true}));
        // With no choice made, m_chosen is -1 and no mark is shown.
        Show(choice.obj_buildingSelect, i == m_chosen);
    }
    const bool hasChosen = m_chosen >= 0;
    Show(btn_build, hasChosen);
    Show(obj_buildingExplain, hasChosen);
    // The check must come before the lookup, as -1 is no index into kOffers.
    if (hasChosen) lbl_buildingExplain->text = Util::Text(keyOf(kOffers[m_chosen].kind, "_DESC"));
    lbl_buildButtonText->text = Util::Text("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_06");
    lbl_notice->text = Util::Text("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_15");
}

// The index must be from 0 to kChoices - 1, because it is used for kOffers unchecked.
void GUI_ResourcebuildingWindow::Choose(int choice) {
    m_chosen = choice;
    const eBuildingKind kind = kOffers[choice].kind;
    // Logged only while the highest farm level is 0, and also when Begin makes the choice rather
    // than the player.
    if (kind == eBuildingKind::FARM && User::BuildingContainer().GetBuildingHighestLevel(kind) == 0) {
        Util::SendFunnelLog(ObjID(EnumCategory::Building, kind));
    }
    // A choice changes none of the data that the drawing is tied to, so it has to redraw by
    // itself.
    ShowAll();
}
void GUI_ResourcebuildingWindow::OnClickBuild() {
    if (m_chosen < 0) return;
    const eBuildingKind kind = kOffers[m_chosen].kind;
    const Room room = RoomFor(kind);
    // The limits are worked out anew at the click. A kind at its own limit and a full total give
    // the same message. Otherwise the window closes only if the request could be sent, so after a
    // failure the player can try again.
    if (room.built >= room.limit || IsFull()) {
        MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("BASE_UI_RESOURCE_COMMON_DETAIL_DESC_08"));
    } else if (SendHandle::SendGS_BUILDING_CONSTRUCT_REQ(kind, m_param.position)) {
        Close();
    }
}

static const Named<GUI_ResourcebuildingWindow> s_named;

}  // namespace game
