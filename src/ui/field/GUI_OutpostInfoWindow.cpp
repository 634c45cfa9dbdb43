/*
 * Shows one outpost, which is looked up by its id whenever it is needed, so no pointer to it is
 * kept between events. Data events redraw the two halves: ShowAll fills the outpost's own fields
 * and closes the window when the outpost can't be found, while ShowHeroes fills the hero list.
 * Renaming runs through a second popup: FaultsOf checks the text, TellFault reports a refusal,
 * Rename sends the request, and OnRenamed closes that popup when the answer comes.
 */
#include "ui/field/GUI_OutpostInfoWindow.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_FIELD_BUILDING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/typed/PlayerText.h"
#include "data/typed/UnicodeFilterZQ.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/controls/Portraits.h"
#include "ui/field/OutpostNeeds.h"
#include "ui/messages/GUI_CommonInputPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"

namespace game {

std::string GUI_OutpostInfoWindow::MainTitle() const {
    return Util::Text("BASE_UI_COMMON_INFORMATION");
}
void GUI_OutpostInfoWindow::OnBuilt() {
    using Me = GUI_OutpostInfoWindow;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELD_OBJECT});
    // The hero list also follows the field object event, because its title shows the hero limit,
    // which depends on the outpost's level.
    Draws(&Me::ShowHeroes, {ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_FIELD_OBJECT});
    BindControlEvent(btn_Coord, &Me::OnClickPlace);
    BindControlEvent(btn_Discard, &Me::OnClickDiscard);
    BindControlEvent(btn_ChangeName, &Me::OnClickRename);
    ReceiveAnswer(&Me::OnRenamed);
}
void GUI_OutpostInfoWindow::OnOpened(const Param& param) {
    // Without an outpost ShowAll closes this window, so no title bar is opened for it.
    if (Outpost()) Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
}
Ptr<const FODIsleOutpost> GUI_OutpostInfoWindow::Outpost() const {
    return Field::FieldObjectContainer().GetGlobalObjectData<FODIsleOutpost>(m_param.outpost);
}

void GUI_OutpostInfoWindow::ShowAll() {
    const auto outpost = Outpost();
    if (!outpost) return Close();
    // At least 1, because the bar below divides by it. An outpost with HP 0 and HPMAX 0 shows 0 of
    // 1 and an empty bar.
    const std::int64_t most = std::max<std::int64_t>(outpost->HPMAX, 1);
    lbl_DurabilityTitle->text = Util::Text("BASE_UI_HEADQUARTER_DETAIL_DESC_02");
    lbl_Durability->text =
        Util::MakeAmountString(outpost->HP, {.fullset = true}) + "/" + Util::MakeAmountString(most, {.fullset = true});
    // HP 50 of 200 gives 0.25. HP above the maximum, such as 250 of 200, would give 1.25 and is
    // held at 1, though the text above still tells 250.
    prog_Durability->value = std::clamp(static_cast<float>(outpost->HP) / static_cast<float>(most), 0.f, 1.f);
    lbl_Coord->text = Util::GetTextPosition(outpost->PosX, outpost->PosY);
    lbl_OutpostName->text = outpost->Name;
    Util::SetLevelUI(lblLevelUI, sprLevelUIBG, outpost->Level);
    Util::SetDefenderPortraitBIGSpriteTo(nullptr, spritePortrait_Building, m_param.outpost, outpost->Level);
}
void GUI_OutpostInfoWindow::ShowHeroes() {
    std::vector<ItemData> rows;
    for (const auto& squad : User::SquadContainer().GetSquadsAt(m_param.outpost)) {
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad->MyObjID);
        // A squad whose hero isn't found gets no row and so isn't counted in the title either.
        // Block uses the hero pointer without a check, so null must not get into the rows.
        if (hero) rows.push_back({hero, squad});
    }
    // A missing outpost doesn't close the window here, as that is left to ShowAll. It only makes
    // the hero limit in the title 0, as does a level that the table lacks.
    const auto outpost = Outpost();
    const auto* const row = outpost ? COMMON_FIELD_BUILDING_INFO::Instance().GetTABLE(
                                          static_cast<std::int64_t>(m_param.outpost.KIND()), outpost->Level)
                                    : nullptr;
    lbl_HeroListTitle->text = Util::Text("COMMON_UI_OUTPOST_HERO") + " (" + std::to_string(rows.size()) + "/" +
                              std::to_string(row ? row->MaxHero : 0) + ")";
    sht_Hero->ShowItems<Block>(std::move(rows), [](const ItemData& item) { return item.hero->MyObjID; });
}
void GUI_OutpostInfoWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(item.hero->Kind());
    // Returns before any control is written, so a hero kind missing from the table leaves the
    // block as it was.
    if (!row) return;
    ui_HeroSlot->Show(*item.hero);
    lbl_Name->text = Util::Text(row->Name);
    const std::int64_t points = item.squad->GetControlPoint();
    // At least 1 for the same reason as the durability: 300 points of 400 give 0.75, and a hero
    // whose maximum is 0 doesn't cause a division by zero.
    const std::int64_t most = std::max<std::int64_t>(item.hero->GetMaxCommandPoint(), 1);
    lbl_CPTitle->text = Util::Text("BATTLE_STAT_INFORMATION_001");
    lbl_CPValue->text = std::to_string(points) + "/" + std::to_string(most);
    prog_CP->value = std::clamp(static_cast<float>(points) / static_cast<float>(most), 0.f, 1.f);
}

void GUI_OutpostInfoWindow::OnClickPlace() {
    const auto outpost = Outpost();
    if (!outpost) return;
    // The camera is moved only on the field stage; elsewhere the click just closes the window. The
    // outpost's PosY goes into the third component of the vector, with 0 in the second.
    if (GameFlow::IsAt(StageType::StageField)) {
        GameCameraController::SetPosition(Vec3(outpost->PosX, 0, outpost->PosY), HeightCorrection::DEFAULT, true);
    }
    Close();
}
void GUI_OutpostInfoWindow::OnClickDiscard() {
    const auto marches = Field::FieldTaskContainer().GetMyData();
    // The outpost can't be given up while one of the player's own tasks has it as its AttackerID.
    // The window then stays open and no request is sent.
    if (std::ranges::any_of(marches, [&](const auto& march) { return march->AttackerID == m_param.outpost; })) {
        return void(ToastMessage::Show(Util::Text("E_FIELD_OUTPOST_DESTROY_EXIST_FIELDTASK")));
    }
    // The window closes right after sending and doesn't wait for an answer.
    SendHandle::SendGS_FIELD_OUTPOST_DESTROY_REQ(m_param.outpost);
    Close();
}

// Renaming

using Fault = GUI_CommonInputPopup::FailedReason;
// Returns the first fault found, so the order of the tests decides what the player is told. During
// the cooldown even an empty text gives COOLTIME. An empty set means that the name is accepted.
static GUI_CommonInputPopup::Reasons FaultsOf(const FODIsleOutpost* outpost, const std::string& name) {
    if (!outpost) return {Fault::EMPTY_TEXT};
    if (!outpost->IsChangeNameCoolTimePassed()) return {Fault::COOLTIME};
    if (name.empty()) return {Fault::EMPTY_TEXT};
    const NameFault fault = FaultOfOutpostName(name);
    if (fault == NameFault::Length) return {Fault::INVALID_LENGTH};
    if (fault == NameFault::Letters) return {Fault::INVALID_SPECIAL_CHAR};
    if (Util::HasBannedWordInWord(name)) return {Fault::INVALID_BANNED_WORD};
    if (!UnicodeFilterZQ::Instance().IsSupportString(name)) return {Fault::INVALID_SPECIAL_CHAR};
    return {};
}
static void TellFault(const GUI_CommonInputPopup::Reasons& reasons) {
    // Several reasons share one message: the cooldown comes first, then empty text and wrong
    // length are told alike, and what is left, such as banned words or unsupported letters, gets
    // the third text.
    const bool isLength = reasons.contains(Fault::EMPTY_TEXT) || reasons.contains(Fault::INVALID_LENGTH);
    ToastMessage::Show(Util::Text(reasons.contains(Fault::COOLTIME) ? "E_CONTENT_TEXT_SET_COOLTIME"
                                  : isLength                        ? "E_FIELD_INVALID_OUTPOST_NAME_LENGTH"
                                                                    : "E_FIELD_INVALID_OUTPOST_BANNED_WORD"));
}
void GUI_OutpostInfoWindow::OnClickRename() {
    const auto outpost = Outpost();
    if (!outpost) return;
    // The check of the text calls Outpost() anew each time instead of using the pointer found
    // above, so a change to the outpost while the popup is open counts for the next check.
    Open<GUI_CommonInputPopup>(
        {.TextTitle = Util::Text("COMMON_UI_OUTPOST_CHANGE_NAME_TITLE"),
         .TextContent = Util::Text("COMMON_UI_OUTPOST_CHANGE_NAME_SUBTITLE"),
         .TextInputDefault = outpost->Name,
         .TextInputEmpty = Util::Text("COMMON_OUT_POST_NAME_GUIDE"),
         .TextExec = Util::Text("COMMON_UI_BUTTON_CHANGE"),
         .cbVerifyText = {*this, [this](const std::string& name) { return FaultsOf(Outpost().get(), name); }},
         .cbOnFailed = &TellFault,
         .cbOnExec = {this, &GUI_OutpostInfoWindow::Rename}});
}
void GUI_OutpostInfoWindow::Rename(const std::string& name) {
    const auto outpost = Outpost();
    // An unchanged name sends no request, so no answer would come to close the popup. It is closed
    // here instead.
    if (outpost && outpost->Name == name) return void(GuiScene()->CloseDisplay<GUI_CommonInputPopup>());
    AskOnce<proto::GS_FIELD_OUTPOST_CHANGE_NAME_ACK>(SendHandle::SendGS_FIELD_OUTPOST_CHANGE_NAME_REQ, m_param.outpost,
                                                     name);
}
// Nothing is read from the answer. The new name reaches the label through ShowAll, when the field
// object event redraws the window.
void GUI_OutpostInfoWindow::OnRenamed(const proto::GS_FIELD_OUTPOST_CHANGE_NAME_ACK&) {
    GuiScene()->CloseDisplay<GUI_CommonInputPopup>();
}

static const Named<GUI_OutpostInfoWindow> s_named;

}  // namespace game
