/*
 * Lists the world cities that have a siege to show, with their holder, state and time. The list is
 * built when the server's answer arrives, since the holders during a siege come from that answer;
 * OnTold joins it with the cities of the field, and ItemOf works out the state of each. After that
 * a tick of one second renews the time labels in view, while state and holder stay as they were
 * until the next answer.
 */
#include "ui/field/GUI_WorldCityPopup.h"

#include <algorithm>
#include <map>

#include "core/FieldMove.h"
#include "core/text/ByteText.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_SIEGE_WORLDWAR_INFO.h"
#include "engine/Named.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "net/proto/GS_FIELD.h"
#include "requests/Field.h"
#include "ui/controls/Controls.h"
#include "ui/field/GUI_CitySeizeSituationPopup.h"

namespace game {

void GUI_WorldCityPopup::OnBuilt() {
    using Me = GUI_WorldCityPopup;
    Asks(&Me::AskForSieges);
    sheet_WorldSiegeWar->m_itemColumnCount = 2;
    BindSheetEvent(sheet_WorldSiegeWar, eSheetEvent::ItemNotify, &Me::OnClickButton);
    ReceivePacket(&Me::OnTold);
    Every(1s, &Me::PassTime);
}
void GUI_WorldCityPopup::AskForSieges() {
    AskOnce<proto::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_ACK>(SendHandle::SendGS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_REQ);
}

struct Holder {
    std::string nick, name;
    std::int64_t mark = 0;
};
// Fills in the guild text, which is otherwise left empty; the block takes an empty text to mean
// that nobody holds the city.
static void SetHolder(GUI_WorldCityPopup::ItemData& item, const Holder& holder) {
    const std::string tag = Util::MakeTextGuildNickTagOnly(holder.nick);
    item.guild = Util::MakeLabelColorBBCodeText(tag, FONT_COLOR::ORANGE_1) + Util::MakeTextNameTagOnly(holder.name);
    item.mark = holder.mark;
}
// nowHeld: who holds each city during a siege, as the server has answered.
static GUI_WorldCityPopup::ItemData ItemOf(const FODCity& city, const std::map<std::uint64_t, Holder>& nowHeld) {
    using enum GUI_WorldCityPopup::Status;
    GUI_WorldCityPopup::ItemData item{.city = city.MyObjID};
    const bool isRunning = city.IsDuringSiegeWar();
    if (isRunning) {
        item.end = city.EndRealTime;
        const auto held = nowHeld.find(city.MyObjID.KIND());
        // The answer doesn't mention this city, so the row keeps its end time but gets neither a
        // state nor a guild.
        if (held == nowHeld.end()) return item;
        item.status = Util::IsRunningWorldCity(city.MyObjID) ? Run : Wait;
        // An empty name in the answer means that no guild holds the city at the moment.
        if (!held->second.name.empty()) SetHolder(item, held->second);
        return item;
    }
    // EnumSiegeWarStatus::Ready is not the Ready of the rows: such a city returns without a state,
    // time or guild. None becomes End, and the remaining values become the Ready of the rows.
    if (city.ScheduleStatus == EnumSiegeWarStatus::Ready) return item;
    const bool isOver = city.ScheduleStatus == EnumSiegeWarStatus::None;
    item.status = isOver ? End : Ready;
    // The field end also serves as the time to sort by: the end of a running siege, or the start
    // of the next one. A siege that is over leaves it unset.
    if (!isOver) item.end = city.NextStartRealTime;
    // Outside a siege the city's own data names the holder, and the answer isn't consulted.
    if (city.GuildID > 0) SetHolder(item, {city.GuildNick, city.GuildName, city.GuildMark});
    return item;
}
void GUI_WorldCityPopup::OnTold(const proto::GS_FIELD_WORLDWAR_CITY_SIEGEWAR_INFO_ACK& answer) {
    constexpr std::int64_t kShownAfter = 60 * 60;
    // Keyed by KIND, as ItemOf looks it up. If the answer names a city twice, the later entry
    // wins.
    std::map<std::uint64_t, Holder> nowHeld;
    for (const auto& told : answer.WordWarCityInfoList()) {
        const ObjID city(told.GameObjID());
        if (city.IsEmpty()) continue;
        nowHeld[city.KIND()] = {Util::GetString(told.GuildNick()), Util::GetString(told.GuildName()), told.GuildMark()};
    }
    std::vector<ItemData> cities;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        const auto* const row =
            COMMON_SIEGE_WORLDWAR_INFO::Instance().GetTABLE(static_cast<std::int64_t>(city->MyObjID.KIND()));
        // A city without a row in the table is dropped here, because the block takes its name,
        // picture and position from that row.
        if (row && Util::CheckShowWorldWarSiege(*city, kShownAfter)) cities.push_back(ItemOf(*city, nowHeld));
    }
    // With no city to show, the sheet keeps what it had.
    if (cities.empty()) return;
    // Groups by state in the order of the enum, then puts the earliest time first. KIND settles
    // ties, so the order doesn't depend on the container: within one state, (500, 3), (500, 2),
    // (400, 9) become 9, 2, 3.
    std::ranges::sort(cities, {},
                      [](const ItemData& city) { return std::tuple(city.status, city.end, city.city.KIND()); });
    sheet_WorldSiegeWar->ShowItems<Block>(std::move(cities), &ItemData::city);
}
void GUI_WorldCityPopup::PassTime() {
    for (const int city : sheet_WorldSiegeWar->GetItemsInViewport()) {
        if (auto* const block = sheet_WorldSiegeWar->GetSheetBlockHandler<Block>(city)) block->ShowTime();
    }
}

void GUI_WorldCityPopup::Block::OnInitialized() {
    NotifyOnClick(btn_Location, kGo);
    NotifyOnClick(btn_Rank, kSiege);
}
void GUI_WorldCityPopup::Block::OnUpdatedBlock(const ItemData& item) {
    struct Condition {
        std::string_view textKey;
        FONT_COLOR color;
    };
    // Indexed by the value of Status, so the entries must keep the order of that enum. The empty
    // key stands for a row without a state to name.
    static constexpr Condition kConditions[] = {{"", FONT_COLOR::WHITE_1},
                                                {"(임시)진행 중", FONT_COLOR::ORANGE_1},
                                                {"(임시)진행 가능", FONT_COLOR::SKYBLUE_2},
                                                {"(임시)진행 전", FONT_COLOR::WHITE_1},
                                                {"(임시)종료", FONT_COLOR::GRAY_1}};
    using enum Util::SpriteSize;
    const auto* const row =
        COMMON_SIEGE_WORLDWAR_INFO::Instance().GetTABLE(static_cast<std::int64_t>(item.city.KIND()));
    if (!row) return;
    Util::SpriteTo(spr_City, row->PortraitSpriteKey);
    lbl_CityName->text = Util::Text(row->NameKey);
    lbl_Location->text = Util::GetTextPosition(row->PosX, row->PosZ);
    const auto& [textKey, color] = kConditions[static_cast<int>(item.status)];
    lbl_Condition->text = textKey.empty() ? "" : Util::MakeLabelColorBBCodeText(Util::Text(textKey), color);

    // A siege under way, waiting or not, has its own wording for a city without a guild.
    const bool isFought = item.status == Status::Run || item.status == Status::Wait;
    go_GuildInfo->setActive(!item.guild.empty());
    ShowText(lbl_NoGuild, !item.guild.empty() ? std::string()
                                              : Util::Text(isFought ? "COMMON_OCCUPATION_NO_OWN_GUILD"
                                                                    : "COMMON_OCCUPATION_NO_OWNER_GUILD"));
    lbl_GuildName->text = item.guild;
    Util::SpriteTo(spr_GuildMark, Util::GetGuildMarkSymbolSpriteKey(item.mark, Icon));
    Util::SpriteTo(spr_GuildMarkBG, Util::GetGuildMarkBackGroundSpriteKey(item.mark, Icon));
    Show(btn_Rank, item.status == Status::Run);
    // Fills in the time at once; otherwise a row that scrolls into view could lack it until the
    // next tick.
    ShowTime();
}
void GUI_WorldCityPopup::Block::ShowTime() {
    const ItemData* const item = GetItemData();
    // Looked up at each call, since the row holds just the ID and the city's times may have
    // changed.
    const auto city = item ? Util::FindCity(item->city) : nullptr;
    // Cleared first, so that a missing city or a state without a countdown leaves the label blank.
    lbl_Time->text = "";
    if (!city) return;
    if (item->status == Status::Run || item->status == Status::Wait) {
        // The time left in a siege is measured in game time, but the wait for the next one in real
        // time.
        const TimeSpan left = Util::GetSiegeWarRemainGameTime(*city);
        lbl_Time->text = Util::MakeLabelColorBBCodeText(
            Util::TimeSpanToDigitalString(left, {.absolutely = true, .showHours = true}), FONT_COLOR::RED_1);
    } else if (item->status == Status::Ready && city->HasSiegeWar()) {
        lbl_Time->text =
            Util::TimeSpanToDigitalString(Util::GetNextSiegeWarRemainRealTime(*city), {.absolutely = true});
    }
}

void GUI_WorldCityPopup::OnClickButton(ItemData& item, int button) {
    // The siege popup opens while this one stays open; going to the city closes it.
    if (button == Block::kSiege) return GUI_CitySeizeSituationPopup::OpenFor(item.city);
    const auto city = Util::GetFODCityByKIND(item.city.KIND());
    // Checked before Close(), so a city that isn't found leaves the popup open.
    if (!city) return;
    Close();
    // The city was fetched before Close(), so nothing is read from the row after it.
    Util::ShowOnField({.cell = city->Cell(), .target = city->MyObjID});
}

static const Named<GUI_WorldCityPopup> s_named;

}  // namespace game
