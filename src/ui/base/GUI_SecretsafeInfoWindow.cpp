/*
 * Lists each treasure once, with its skill, its level and the time it still runs or cools down,
 * and lets the player use one that is ready. ShowTreasures builds the rows, which carry only an
 * ID; each block makes a Treasure from that ID and draws itself from its state. A click on a row
 * leads to the details, while the use button reaches OnClickUse as a notice from the block. The
 * list is drawn again each second to keep the times moving.
 */
#include "ui/base/GUI_SecretsafeInfoWindow.h"

#include <algorithm>

#include "core/time/GameTimer.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/Treasure.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/controls/Controls.h"

namespace game {

std::string GUI_SecretsafeInfoWindow::MainTitle() const {
    return Util::Text("BASE_UI_SECRET_SAFE_DETAIL_DESC_04");
}
void GUI_SecretsafeInfoWindow::OnBuilt() {
    using Me = GUI_SecretsafeInfoWindow;
    Draws(&Me::ShowTreasures, {ID::DATA_BASE_INFO_ITEM});
    // Times run on without any change in the data, so the item data alone would not keep the
    // countdowns up to date.
    Every(1s, &Me::ShowTreasures);
    BindSheetEvent(m_sheetSecretGroup, eSheetEvent::ItemClicked, &Me::OnClickTreasure);
    // The block's use button raises this event through NotifyOnClick, which keeps it apart from a
    // click on the row.
    BindSheetEvent(m_sheetSecretGroup, eSheetEvent::ItemNotify, &Me::OnClickUse);
}
void GUI_SecretsafeInfoWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this});
}
void GUI_SecretsafeInfoWindow::OnRefreshed(const Param&, bool) {
    // Scrolling to the top belongs here and not in ShowTreasures, which runs each second and would
    // pull the player back to the top while reading.
    m_sheetSecretGroup->SetViewPositionToItemAt(0);
}
void GUI_SecretsafeInfoWindow::ShowTreasures() {
    std::vector<ItemData> rows;
    for (const Treasure::Row& row : COMMON_TREASURE_INFO::Instance().GetTABLE()) {  // one for each level
        const ItemData treasure{{ObjID(EnumCategory::Treasure, row.KIND)}};
        // Adds a treasure only at its first row. With three levels of one treasure and two of
        // another, five table rows give two items, in the order of the table.
        if (std::ranges::find(rows, treasure.ContentID(), &ItemData::ContentID) == rows.end()) rows.push_back(treasure);
    }
    // The ID serves as the key of a row, so it must be unique, which the search above ensures.
    m_sheetSecretGroup->ShowItems<Block>(std::move(rows), &ItemData::ContentID);
}
void GUI_SecretsafeInfoWindow::OnClickTreasure(ItemData& row) {
    LeaveFor(DisplayID<GUI_SecretsafeItemInfoWindow>(), {}, GUI_SecretsafeItemInfoWindow::PARAM{row.ContentID()});
}
void GUI_SecretsafeInfoWindow::OnClickUse(ItemData& row) {
    const Treasure treasure(row.ContentID());
    // The state is read again, since the row may have been drawn up to a second ago. The check
    // also has to come before the item is used below.
    if (treasure.GetState() != Treasure::State::Ready) return;
    AskOnceFor<proto::GS_BUILDING_TREASURE_BUFF_USE_ACK>(
        row.ContentID(), SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ, treasure.item->MyObjID);
}

// A treasure

std::vector<UIRect*> GUI_SecretsafeInfoWindow::Block::Dimmed() const {
    // Colours are matched to these widgets by position, so the order must be the same at each
    // call.
    return {m_lblSkillName, m_lblSkillDesc, m_lblBuffValueText, m_sprBuffValueBG};
}
void GUI_SecretsafeInfoWindow::Block::OnInitialized() {
    NotifyOnClick(m_btnUseSkill);
    // The layout colours must be saved before the first drawing, which may overwrite them with
    // grey.
    for (const UIRect* widget : Dimmed()) m_colors.push_back(widget->color);
}
void GUI_SecretsafeInfoWindow::Block::onDisable() {
    running.Show("");
    ready.Show("");
}
void GUI_SecretsafeInfoWindow::Block::OnUpdatedBlock(const ItemData& row) {
    const Treasure treasure(row.ContentID());
    ShowSkill(treasure);
    ShowTimes(treasure);
    const auto& changes = User::InventoryContainer().GetTreasureChangedData(row.ContentID());
    // Counts only the entries that really report a change, so an entry by itself doesn't light the
    // badge.
    const auto news = std::ranges::count_if(changes, [](const auto& change) { return change.second.IsChanged(); });
    m_goNewAlarm->setActive(news > 0);
    m_lblNewAlarmCount->text = std::to_string(news);
}
void GUI_SecretsafeInfoWindow::Block::ShowSkill(const Treasure& treasure) {
    // Two conditions are at work here: the Locked state turns things grey, while isOpen decides
    // whether the value and level or the lock labels are shown.
    const bool isLocked = treasure.GetState() == Treasure::State::Locked;
    m_lblSkillName->text = treasure.look ? Util::Text(treasure.look->Name) : "";
    m_lblSkillDesc->text = treasure.look ? Util::Text(treasure.look->NameDesc) : "";
    m_lblBuffValueText->text =
        treasure.isOpen ? TreasureSkillValue(treasure.shown) : Util::Text("BASE_UI_SECRET_SAFE_DETAIL_DESC_92");
    const std::vector<UIRect*> dimmed = Dimmed();
    for (std::size_t i = 0; i < dimmed.size(); ++i) {
        // The saved colour must be put back when the treasure isn't locked, or a block that was
        // grey before would stay grey.
        dimmed[i]->color = isLocked ? Util::GetLabelColor(FONT_COLOR::GRAY_1) : m_colors[i];
    }
    Show(m_sprBuffValueBG, treasure.isOpen);
    if (treasure.look) Util::SpriteTo(m_sprSkillBG, treasure.look->PortraitSpriteKey);
    m_sprSkillBG->grayscale = isLocked;

    // Without a shown level row the text is made for level 0, so the null pointer is never
    // followed.
    m_lblSkillLevel->text = Util::GetTextLevel(treasure.shown ? treasure.shown->LV : 0);
    Util::LabelColorTo(m_lblSkillLevel, isLocked ? FONT_COLOR::GRAY_1 : FONT_COLOR::ORANGE_1);
    Show(m_lblSkillLevel, treasure.isOpen);
    m_goLocked->setActive(isLocked);
    Show(m_lblLockName, !treasure.isOpen);
    Show(m_lblLockLevel, !treasure.isOpen);
    m_lblLockLevel->text = Util::Text("COMMON_UI_BUTTON_CONDITION_LEVEL") + " " + std::to_string(treasure.openLevel);
}
void GUI_SecretsafeInfoWindow::Block::ShowTimes(const Treasure& treasure) {
    using enum Treasure::State;
    const Treasure::State state = treasure.GetState();
    m_goSkillReuseTime->setActive(state == Cooling);
    m_lblSkillReuseTime->text = Util::TimeSpanToDigitalString(treasure.CoolsFor());
    // The length of the cooling, from the end of the run to the end of the cooldown; 0 without an
    // item.
    const auto whole = treasure.item ? static_cast<float>(treasure.item->CoolTime - treasure.item->EndTime) : 0;
    // RunsFor falls below zero once the run has ended, so its negative is the time since then.
    const auto passed = static_cast<float>(-treasure.RunsFor().count());
    // If the run ended 15 ago and the cooling takes 60, RunsFor is -15 and the bar stands at 0.25.
    // While the skill still runs, passed is negative and is clamped to 0. A length of 0 is caught
    // first to avoid dividing by it.
    m_barReuseTime->value = whole == 0 ? 0 : std::clamp(passed / whole, 0.f, 1.f);
    m_goSkillRunningTime->setActive(state == Running);
    m_lblSkillRunningTime->text = Util::TimeSpanToDigitalString(treasure.RunsFor());
    running.Show(state == Running ? "FX_UI_SECRETSAFE_ACTIVATE" : "");

    // Ready and Locked share the last text; the button's usability below tells them apart.
    m_lblUseSkill->text = Util::Text(state == Running   ? "BASE_UI_SECRET_SAFE_DETAIL_DESC_19"
                                     : state == Cooling ? "BASE_UI_SECRET_SAFE_DETAIL_DESC_20"
                                                        : "BASE_UI_SECRET_SAFE_DETAIL_DESC_18");
    SetUsable(m_btnUseSkill, state == Ready);
    ready.Show(state == Ready ? "FX_UI_SECRETSAFE_IDLE" : "");
}

static const Named<GUI_SecretsafeInfoWindow> s_named;

}  // namespace game
