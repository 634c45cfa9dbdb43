/*
 * Shows the guild's log entries of one type and asks for older ones when the player reaches the
 * end of the list. The entries live in the container of MyGuild, not here: ShowLogs rebuilds the
 * rows from it, at first and whenever the log data changes. The window itself only remembers in
 * m_hasAll whether older entries are left to ask for.
 */
#include "ui/guild/GUI_GuildLogWindow.h"

#include "core/FieldMove.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_GUILD_LOG_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildLogContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"

namespace game {

void GUI_GuildLogWindow::OnBuilt() {
    using Me = GUI_GuildLogWindow;
    TakeParam(m_param);
    Asks(&Me::AskForLogs);
    Draws(&Me::ShowLogs, {ID::DATA_BASE_INFO_GUILD_LOG});
    BindSheetEvent(sheetLogs, eSheetEvent::ItemClicked, &Me::OnClickLog);
    BindSheetEvent(sheetLogs, eSheetEvent::StopViewMoving, &Me::OnStopped);
    ReceiveAnswer(&Me::OnAnswer);
    ReceiveGameEvent(&Me::OnAdded);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildLogWindow::AskForLogs() {
    m_hasAll = false;  // a login keeps only the newest ones
    const auto& logs = MyGuild::GuildLogContainer();
    // Reservations are asked for from time 0 on each call. Other types are asked for only while
    // few entries are held: if the constant were 20, then 20 entries would still ask and 21 would
    // not.
    if (m_param.LogType == EnumGuildLogType::SIEGEWAR_RESERVATION) {
        AskForMore(0);
    } else if (logs.GetCountLog(m_param.LogType) <= COMMON_GUILD_LOG_INFO::GUILD_LOG_COUNT_PER_DATA) {
        AskForMore(logs.GetLastDataTime(m_param.LogType));
    }
}

void GUI_GuildLogWindow::ShowLogs() {
    std::vector<ItemData> rows;
    for (const auto& log : MyGuild::GuildLogContainer().GetLogs(m_param.LogType)) {
        const auto kind = static_cast<std::int64_t>(log->MyObjID.KIND());
        if (COMMON_GUILD_LOG_INFO::Instance().GetTABLE(kind)) rows.push_back({log});  // others have no text
    }
    // Rows are known by the entry's id, since an index shifts when entries are added.
    sheetLogs->ShowItems<Block>(std::move(rows), [](const ItemData& item) { return item.log->MyObjID; });
}
void GUI_GuildLogWindow::Block::OnUpdatedBlock(const ItemData& item) {
    using Table = COMMON_GUILD_LOG_INFO;
    info->Show(*item.log);
    const auto kind = static_cast<std::int64_t>(item.log->MyObjID.KIND());
    const auto* const row = Table::Instance().GetTABLE(kind);
    go_Alert->setActive(row && row->Type != 0);
    // White is set explicitly, so that a block which showed a completed festival before does not
    // stay orange.
    Util::LabelColorTo(info->lbl_Log,
                       kind == Table::GUILD_LOG_FESTIVAL_COMPLETE_KIND ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
}

void GUI_GuildLogWindow::OnClickLog(ItemData& item) {
    // Not every entry has a place; a tap on one without does nothing.
    const auto place = item.log->Place();
    if (!place) return;
    Util::ShowOnField({.cell = *place});
}

// Older entries

void GUI_GuildLogWindow::AskForMore(std::int64_t before) {
    AskOnce<proto::GS_GUILD_LOG_ACK>(SendHandle::SendGS_GUILD_LOG_REQ, MyGuild::GuildID(), m_param.LogType,
                                     MyGuild::GuildLogContainer().GetCountLog(m_param.LogType), before);
}
void GUI_GuildLogWindow::OnStopped() {
    // A list that fits the view has no end to scroll to. The limit of 0.99 forgives a stop just
    // short of the end: 0.995 asks for more, 0.98 does not.
    const bool isAtEnd = sheetLogs->IsItemExtentsOverViewport() && sheetLogs->GetViewPositionVertical() > 0.99f;
    if (isAtEnd && !m_hasAll) AskForMore(MyGuild::GuildLogContainer().GetLastDataTime(m_param.LogType));
}
void GUI_GuildLogWindow::OnAnswer(const proto::GS_GUILD_LOG_ACK& answer) {
    // An empty answer also counts as the end, or each stop at the bottom would ask again in vain.
    m_hasAll = answer.Complete() || answer.Logs().empty();
}
void GUI_GuildLogWindow::OnAdded(const DATA_BASE_INFO_GUILD_ADD_LOG& added) {
    // The check for an empty list must come first, as front() needs an entry. The first entry's
    // type decides for the whole list.
    if (added.LOG_LIST.empty() || added.LOG_LIST.front()->LogType() != m_param.LogType) return;
    // Rebuilt before the search below, so that the new entry has a row to be found and scrolled
    // to.
    ShowLogs();
    const int first = sheetLogs->FindItemIndexByData<ItemData>(
        [&](const ItemData& item) { return item.log->MyObjID == added.LOG_LIST.front()->MyObjID; });
    sheetLogs->SetViewPositionToItemAt(first, EnumScrollMode::Instant, EnumScrollPlace::Inside);
}

static const Named<GUI_GuildLogWindow> s_named;

}  // namespace game
