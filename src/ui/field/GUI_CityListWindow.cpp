/*
 * Rebuilds the rows of the known cities every second and keeps one of them chosen; the chosen row
 * sets the name, the map and the siege clock beside the list. Control runs both ways: a selection
 * leads to ShowChosen, while a touch on the map looks up the row at that place and selects it. The
 * rows are plain ItemData values. A city nobody holds has an empty guild and a mark of 0, which
 * tell Block to leave out the owner and the flag.
 */
#include "ui/field/GUI_CityListWindow.h"

#include <algorithm>
#include <cmath>

#include "core/FieldMove.h"
#include "data/rows/IQDT.h"
#include "data/shown/CityText.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/CheatManager.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/field/CityUI.h"
#include "ui/system/HistoryManager.h"

namespace game {

std::string GUI_CityListWindow::MainTitle() const {
    return Util::Text("COMMON_UI_CITY_LIST");
}
void GUI_CityListWindow::OnBuilt() {
    using Me = GUI_CityListWindow;
    sheetCity->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindHelp(btn_Guide, CLIENT_HELP_POPUP_INFO::KIND_CITY_INFO);
    map.Bind(*this, [this](int place) { OnTouchMap(place); });
    BindSheetEvent(sheetCity, eSheetEvent::ItemSelected, &Me::ShowChosen);
    BindSheetEvent(sheetCity, eSheetEvent::ItemNotify, &Me::OnClickGo);
    Every(1s, &Me::ShowCities);
}
void GUI_CityListWindow::OnOpened(const Param& param) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .baseParam = param});
    sheetCity->ClearAllItems();
}

// Korean time of the next siege, shown only to developers.
static std::string DayForDevelopers(const FODCity& city) {
    constexpr std::string_view kDays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    const auto start = Util::GetNextSiegeWarRealTime(city.MyObjID);
    if (!CheatManager::ShowCitySchedule || !start || !city.HasSiegeWar()) return {};
    // Nine hours are added by hand and the sum is taken as local time, so day and hour are read
    // off without further conversion. Saturday 16:00 UTC becomes Sunday 01:00, which gives index
    // 0, the first name above.
    const LocalTime there((*start + 9h).time_since_epoch());
    const std::chrono::weekday day(std::chrono::floor<std::chrono::days>(there));
    return "KST " + FormatTime(there, "MM/dd(") + std::string(kDays[day.c_encoding()]) + FormatTime(there, "). HH:mm");
}
void GUI_CityListWindow::ShowCities() {
    std::vector<ItemData> rows;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        const IQDTCity* const row = Util::CityRowOf(city->MyObjID);
        if (!row) continue;
        const bool isHeld = city->GuildID > 0;
        rows.push_back({.city = city->MyObjID,
                        .name = Util::Text(row->GetNameKey()),
                        .benefits = Util::TextOfBenefits(*row),
                        .guild = isHeld ? Util::GetTextGuildName(city->GuildNick, city->GuildName) : "",
                        .time = Util::TextOfNextSiege(*city),
                        .day = DayForDevelopers(*city),
                        .mark = isHeld ? city->GuildMark : 0,
                        .cell = city->Cell()});
    }
    std::ranges::sort(rows, {}, [](const ItemData& row) { return row.city.KIND(); });
    sheetCity->ShowItems<Block>(std::move(rows), &ItemData::city);
    // Must follow ShowItems, which brings the rows to select from. An existing choice is left
    // alone.
    if (sheetCity->SelectedCount() == 0) sheetCity->SelectItemAt(0);
    // Called even if the selection hasn't changed, because the siege clock must move on every
    // second.
    ShowChosen();
}
void GUI_CityListWindow::ShowChosen() {
    const ItemData* const chosen = sheetCity->GetItemData<ItemData>(sheetCity->GetSelectedItemIndex());
    const IQDTCity* const row = chosen ? Util::CityRowOf(chosen->city) : nullptr;
    if (!row) return;
    lbl_CityName->text = Util::TextCityGradeName(*row);
    map.Choose(*row);
    siege.Show(chosen->city);
}
void GUI_CityListWindow::OnTouchMap(int place) {
    // The place on the map is in the table, so each row's city is looked up there. A negative
    // result means that no listed city stands at the touched place.
    const int row = sheetCity->FindItemIndexByData<ItemData>([&](const ItemData& each) {
        const IQDTCity* const row = Util::CityRowOf(each.city);
        return row && row->GetPosIndex() == place;
    });
    if (row < 0) return;
    sheetCity->SelectItemAt(row);
    sheetCity->SetViewPositionToItemAt(row);
}
void GUI_CityListWindow::OnClickGo(ItemData& city) {
    HistoryManager::Instance().ClearUIStack();
    Close();
    Util::ShowOnField({.cell = city.cell, .target = city.city});
}

void GUI_CityListWindow::Block::OnInitialized() {
    NotifyOnClick(btn_Coord);
    rolling->way = RollingText::Way::UpFromHere;
    rolling->speed = 12;
    rolling->rest = 0.4f;
    lbl_CityInfo->pivot = Pivot::Top;  // so that rows that aren't chosen show the first lines of a long text
    // Half the panel's height is the distance from its centre to its upper edge: a height of 60
    // puts the label's top at 30.
    lbl_CityInfo->object().localPosition.y = pnl_CityInfo->clipRegion.height / 2;
}
// Shows time and owner in turn, in step with all other rows.
static void TakeTurns(Animator& animator, bool isHeld) {
    constexpr std::string_view kTimeOnly = "gui_citylistwindow_time", kInTurn = "gui_citylistwindow_timeswitching";
    const std::string_view wanted = isHeld ? kInTurn : kTimeOnly;
    // Blocks are updated again and again, and restarting a state that already plays would make it
    // jump.
    if (animator.layerCount() > 0 && animator.state().name == wanted) return;
    const float length = std::max(animator.clipLength(wanted), Animator::kStandInLength);
    // The phase comes from the common clock, not from the moment this row was drawn. With a clip
    // of 6 seconds at time 20, 20 / 6 leaves 0.33, so the row joins a third of the way in, like
    // the others.
    animator.play(wanted, 0, isHeld ? static_cast<float>(std::fmod(frame().time / length, 1)) : 0);
    // Applies the new state at once without moving time on, so the old pose isn't seen for a
    // frame.
    animator.advance(0);
}
void GUI_CityListWindow::Block::OnUpdatedBlock(const ItemData& item) {
    using enum Util::SpriteSize;
    if (const IQDTCity* const row = Util::CityRowOf(item.city)) Util::SpriteTo(spr_City, row->GetPortraitSpriteKey());
    lbl_CityName->text = item.name;
    lbl_CityInfo->text = item.benefits;
    lbl_CityTime->text = item.time;
    ShowText(lbl_CheatDay, item.day);
    lbl_GuildName->text = item.guild;
    TakeTurns(*ani_TimeSwitching, !item.guild.empty());
    lbl_Coord->text = Util::GetTextPosition(item.cell.x, item.cell.y);
    Show(spr_FlagBg, item.mark != 0);
    Show(spr_FlagSymbol, item.mark != 0);
    Util::SpriteTo(spr_FlagBg, Util::GetGuildMarkBackGroundSpriteKey(item.mark, Big));
    Util::SpriteTo(spr_FlagSymbol, Util::GetGuildMarkSymbolSpriteKey(item.mark, Big));
}

static const Named<GUI_CityListWindow> s_named;

}  // namespace game
