/*
 * Draws the guild's notices from the shared notice container and turns clicks on them into
 * requests or translations. The window itself remembers just which notice is opened and which ones
 * the player wants translated; ShowAll rebuilds the rows from that and the container each time.
 * Clicks change this small state and redraw, while changes to the guild's data arrive as events
 * that lead to the same redraw. A translation is asked for by Translate, announced by an event and
 * picked up from the notice when the rows are next built.
 */
#include "ui/guild/GUI_GuildNoticeListPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "data/shown/Amount.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildRules.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "platform/web/TranslateHelper.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GUI_GuildNoticeInputPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// Returns the reason and not a bool, so that OnClickWrite can tell the player why; the other
// callers just compare it with NONE.
static GuildManager::FailedReason MayChange() {
    return GuildManager::VerifyMyRank(EnumGuildMemberRank::R4);
}
static bool IsTranslated(const GuildNoticeObj& notice) {  // into the player's current language
    // A text translated before the player switched languages doesn't count, so the original is
    // shown until a new translation is there.
    return !notice.TranslatedText.empty() && notice.TranslatedLanguage == TranslateHelper::GetTranslateCode();
}

void GUI_GuildNoticeListPopup::OnBuilt() {
    using Me = GUI_GuildNoticeListPopup;
    Asks(&Me::AskForNotices);
    // Rank changes are listed because they decide who sees the delete and main buttons, rank names
    // because each row carries one.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_NOTICE, ID::DATA_BASE_INFO_GUILD_NOTICE_INFO,
                         ID::DATA_BASE_INFO_GUILD_NOTICE_SET_MAIN_NOTICE, ID::DATA_BASE_INFO_GUILD_MEMBER_RANK,
                         ID::DATA_BASE_INFO_GUILD_RANKNAME});
    RefreshOn({ID::DATA_BASE_INFO_GUILD_NOTICE_INFO}, &Me::TranslateAgain);
    BindSheetEvent(sheetNotices, eSheetEvent::ItemClicked, &Me::OnClickNotice);
    BindSheetEvent(sheetNotices, eSheetEvent::ItemNotify, &Me::OnClickButton);
    BindControlEvent(btn_Write, &Me::OnClickWrite);
    Every(60s, &Me::ShowAll);  // for the time since each notice
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildNoticeListPopup::OnOpened(const Param&) {
    // Each opening starts with no notice opened and the original texts.
    m_opened = {};
    m_translated.clear();
}
void GUI_GuildNoticeListPopup::AskForNotices() {
    // Skips the request once the container holds the full list; later changes come in through the
    // events bound in OnBuilt.
    if (!MyGuild::GuildNoticeContainer().HasAllNotices) {
        AskOnce<proto::GS_GUILD_NOTICE_INFO_ACK>(SendHandle::SendGS_GUILD_NOTICE_INFO_REQ);
    }
}
void GUI_GuildNoticeListPopup::ShowAll() {
    const auto& notices = MyGuild::GuildNoticeContainer();
    std::vector<Ptr<const GuildNoticeObj>> sorted;
    for (const auto& [id, notice] : notices.Repository()) sorted.push_back(notice);
    // Sorts downwards by date, then by id, so notices of the same date keep their order from one
    // redraw to the next. Dates and ids (10, 4), (12, 1), (10, 7) become (12, 1), (10, 7), (10,
    // 4).
    std::ranges::sort(sorted, std::greater(),
                      [](const auto& notice) { return std::tuple(notice->Date, notice->MyObjID.DatabaseID()); });
    const bool mayChange = MayChange() == GuildManager::FailedReason::NONE;
    std::vector<ItemData> rows;
    for (const auto& notice : sorted) {
        const bool isOpened = notice->MyObjID == m_opened;
        // Both are needed: the player's wish and a finished translation. While the translation is
        // on its way the row keeps the original text.
        const bool isTranslated = m_translated.contains(notice->MyObjID) && IsTranslated(*notice);
        // The buttons depend on the row being opened: deleting also needs the rank, translating
        // needs no rank but a translator that can run.
        rows.push_back({.id = notice->MyObjID,
                        .writer = notice->Name,
                        .rankName = MyGuild::GetRankName(notice->Rank),
                        .level = Util::GetTextLevel(notice->LV),
                        .text = Util::AsWritten(isTranslated ? notice->TranslatedText : notice->Notice),
                        .date = Util::RealTimeSpanToStringRoughly(notice->DateForUI()),
                        .portrait = notice->ImageID,
                        .commanderRank = notice->CommanderRank,
                        .isMain = notice->MyObjID == notices.MainNoticeID(),
                        .isOpened = isOpened,
                        .isChangeable = isOpened && mayChange,
                        .isTranslatable = isOpened && TranslateHelper::CanExecTranslate()});
    }
    sheetNotices->ShowItems<Block>(std::move(rows), &ItemData::id);
}
void GUI_GuildNoticeListPopup::Block::OnInitialized() {
    NotifyOnClick(btn_Delete, kDelete);
    NotifyOnClick(btn_SetMain, kSetMain);
    NotifyOnClick(btn_Translate, kTranslate);
}
void GUI_GuildNoticeListPopup::Block::OnUpdatedBlock(const ItemData& item) {
    player->Show({.portrait = item.portrait, .rank = item.commanderRank, .guildNick = "", .name = item.writer});
    lbl_Level->text = item.level;
    lbl_Rank->text = item.rankName;
    lbl_Date->text = item.date;
    lbl_Notice->text = item.text;
    go_Main->setActive(item.isMain);
    Show(btn_Delete, item.isChangeable);
    // The main notice can't be made main again, so it offers just the other buttons.
    Show(btn_SetMain, item.isChangeable && !item.isMain);
    Show(btn_Translate, item.isTranslatable);
}

void GUI_GuildNoticeListPopup::OnClickNotice(ItemData& item) {
    // One id is kept, so opening a notice closes the one opened before, and a click on the opened
    // one closes it.
    m_opened = m_opened == item.id ? ObjID() : item.id;
    ShowAll();
}
void GUI_GuildNoticeListPopup::OnClickButton(ItemData& item, int button) {
    // Comes before the rank check because members of lower rank may translate too.
    if (button == Block::kTranslate) return Translate(item.id);
    // The rank is checked again, as it may have dropped since the row was drawn. The click is then
    // ignored without a message.
    if (MayChange() != GuildManager::FailedReason::NONE) return;
    if (button == Block::kDelete) {
        // The notice's id goes along as a key, because several notices can be waiting for their
        // removal; there is just one main notice, so the request below has none.
        AskOnceFor<proto::GS_GUILD_NOTICE_REMOVE_ACK>(item.id.DatabaseID(), SendHandle::SendGS_GUILD_NOTICE_REMOVE_REQ,
                                                      item.id);
    } else {
        AskOnce<proto::GS_GUILD_NOTICE_SET_MAIN_ACK>(SendHandle::SendGS_GUILD_NOTICE_SET_MAIN_REQ, item.id);
    }
}
void GUI_GuildNoticeListPopup::OnClickWrite() {
    const auto reason = MayChange();
    if (reason != GuildManager::FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    Open<GUI_GuildNoticeInputPopup>();
}

// A second touch shows the original text again.
void GUI_GuildNoticeListPopup::Translate(const ObjID& id) {
    const auto notice = MyGuild::GuildNoticeContainer().GetData(id);
    // The notice may have been removed since the row was drawn.
    if (!notice) return;
    // If not, the translation may still be on its way, or lost.
    const bool isShown = m_translated.erase(id) > 0 && IsTranslated(*notice);
    // If the translation was showing, the id stays erased and the original returns. If the id was
    // marked but no translation had arrived, it is marked again and a new request goes out below.
    if (!isShown) m_translated.insert(id);
    // With the translation at hand, a redraw is enough in either direction.
    if (IsTranslated(*notice)) return ShowAll();
    // The callback holds a copy of the id and neither this window nor the notice, so it may run
    // after both are gone.
    TranslateHelper::Instance().Translate(notice->Notice, [id](const TransData& result) {
        Raise(GUILDNOTICE_TRANSLATED{id, result.dstText, result.dstLanguage});
    });
}
void GUI_GuildNoticeListPopup::TranslateAgain() {  // a login has replaced the notices, and with them the translations
    // The set is emptied before the loop. Otherwise Translate would change it during the
    // iteration, and could take an id still in it for a second touch. Ids whose notice no longer
    // exists drop out here.
    for (const ObjID& id : std::exchange(m_translated, {})) Translate(id);
}

static const Named<GUI_GuildNoticeListPopup> s_named;

}  // namespace game
