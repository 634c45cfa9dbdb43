/*
 * Lists the mails of one tab, shows the chosen mail with the buttons that its kind allows, and
 * asks the server for pages, read marks and details as they are needed. The window holds the ID of
 * the chosen mail, and looks mails and details up in the user's containers at each redraw. Events
 * about changed data lead to ShowAll, which first repairs the choice and then draws the list and
 * the mail. ShowMail passes the mail and its detail, null until it has come, to one method for
 * each part, and MailKindOf decides which view and which button bar appear. The order of these
 * calls matters, since ShowView and ShowOffer overwrite texts that ShowHead has set.
 */
#include "ui/mail/GUI_MailBoxWindow.h"

#include <algorithm>
#include <tuple>

#include "core/Overloaded.h"
#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/time/RealTimer.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/tables/COMMON_SHOP_BOOKING_DM.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/chat/ChatBlockContainer.h"
#include "model/chat/ChatManager.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildLanguage.h"
#include "model/guild/MyGuild.h"
#include "model/items/EquipmentNames.h"
#include "model/mail/MailContainer.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/OtherReports.h"
#include "model/mail/ScoutReport.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_MAIL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/web/TranslateHelper.h"
#include "requests/Mail.h"
#include "ui/controls/WebPicture.h"
#include "ui/guild/GUI_GuildCelebratePopup.h"
#include "ui/main/ResourceEffectManager.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/field/Payback.h"
#include "world/sound/SoundManager.h"

namespace game {

// The position in this array is the number of the tab, of its unread mark, and of the entry in
// UICategory. All of them must keep the same order, because ChooseTab and OnTab convert between
// them with plain casts.
static constexpr EnumMailCategory kCategories[] = {EnumMailCategory::Notice, EnumMailCategory::Alarm,
                                                   EnumMailCategory::Report, EnumMailCategory::Message};
static constexpr int kPage = 10;  // mails per request

std::string GUI_MailBoxWindow::MainTitle() const {
    return Util::Text("MAIL_UI_PAGE_TITLE");
}

void GUI_MailBoxWindow::OnBuilt() {
    using Me = GUI_MailBoxWindow;
    TakeParam(m_param, &Me::ChooseTab);
    Asks(&Me::AskForMails);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_MAIL, ID::DATA_BASE_INFO_MAIL_DETAIL, ID::DATA_BASE_INFO_CHAT_BLOCK,
                         ID::DATA_BASE_INFO_GUILD, ID::UI_MAIL_DELETE, ID::UI_MAIL_NEWMARK_RELOAD,
                         ID::UI_PAYMENT_SHOP_UPDATED, ID::SHOP_CATALOGUE_CHANGED});
    // A new page or a deletion moves the rows, so the end of the loaded mails may come into view
    // without any scrolling. The check is therefore repeated here as well as when the list stops
    // moving.
    RefreshOn({ID::DATA_BASE_INFO_MAIL, ID::UI_MAIL_DELETE}, &Me::AskForMore);
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetMailList, eSheetEvent::ItemClicked, &Me::OnClickMail);
    // The tick box of a row reports through this event, see Block::OnInitialized, apart from the
    // click that chooses a mail.
    BindSheetEvent(sheetMailList, eSheetEvent::ItemNotify, &Me::OnTick);
    BindSheetEvent(sheetMailList, eSheetEvent::StopViewMoving, &Me::AskForMore);
    BindControlEvent(btn_topSelectMode, &Me::OnClickSelectMode);
    BindControlEvent(btn_allSelect, &Me::OnClickAll);
    BindControlEvent(btn_selectDelete, &Me::OnClickDeleteTicked);
    BindControlEvent(btn_selectReceive, &Me::OnClickReceiveTicked);
    BindControlEvent(btn_selectModeExit, &Me::LeaveSelectMode);

    BindControlEvent(head->btn_Lock, &Me::OnClickLock);
    BindControlEvent(head->btn_Delete, &Me::OnClickDelete);
    BindControlToOnPlaySfx(head->btn_Delete, Defines::SFX_UI_BUTTON_ELIMINATION);
    BindControlEvent(head->btn_Share, &Me::OnClickShare);
    BindControlEvent(head->btn_Translation, &Me::OnClickTranslation);
    // Both sides share their handlers, and the bound flag tells them whose button was clicked.
    for (const bool isAttacker : {true, false}) {
        const BattleSideView& side = isAttacker ? *battle->attacker : *battle->defender;
        BindControlEvent(side.btn_Pos, &Me::OnClickPlace, isAttacker);
        BindControlEvent(side.btn_Tooltip, &Me::OnClickDead, isAttacker);
    }
    // This view has a single place, which is handled as the defender's.
    BindControlEvent(target->btn_Pos, &Me::OnClickPlace, false);
    (*slot_Superlative)->SetCollider(true);
    (*slot_Superlative)->BindButtonEvent({this, &Me::OnClickHighlight});
    BindControlEvent(btnReceiveItems, &Me::OnClickReceive);
    BindControlEvent(btnShowDetail, &Me::OnClickDetail);
    BindControlEvent(offer->btn_Detail, &Me::OnClickDetail);
    BindSheetEvent(offer->shopMailSheet, eSheetEvent::ItemClicked, &Me::OnClickOffered);
    BindControlEvent(btnReplay, &Me::OnClickReplay);
    BindControlEvent(btnGuildJoin, &Me::OnClickJoin);
    BindControlEvent(btnGuildInfo, &Me::OnClickGuildInfo);
    BindControlEvent(btn_moveShop, &Me::OnClickShop);
    BindControlEvent(btnBlock, &Me::OnClickBlock);
    btnBlock->allowOnClickEventWhenDisabled = true;  // a click then unblocks the sender
    // True writes an answer to the chosen mail, false starts a new one.
    BindControlEvent(btnAnswer, &Me::OnClickWrite, true);
    BindControlEvent(btn_topWriteMode, &Me::OnClickWrite, false);

    ReceiveGameEvent(ID::UI_MAIL_REWARD_RECEIVE, &Me::OnReceived);
    ReceiveGameEvent(ID::UI_MAIL_SHARE_NOTICE, &Me::OnShared);
    ReceiveGameEvent(&Me::OnLockChanged);
    ReceiveGameEvent(&Me::OnGuildJoined);
    ReceiveAnswer(&Me::OnPage);
    ReceivePacket(&Me::OnGuildInfo);
    Every(1s, &Me::ShowOfferTime);
    Every(60s, &Me::ShowList);  // for the time since each mail
}
void GUI_MailBoxWindow::OnOpened(const Param&) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_MAILBOX);
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::None});
}
void GUI_MailBoxWindow::ChooseTab() {
    const auto hasNew = [](EnumMailCategory category) {
        return User::MailContainer().GetMailNewFlagCount(category) > 0;
    };
    int tab = m_param.eCategory == UICategory::END ? 0 : static_cast<int>(m_param.eCategory);
    if (std::exchange(m_param.useAutoCategory, false)) {  // only once: going back returns to the player's last tab
        // Takes the first category in tab order that has unread mails. If Notice and Alarm have
        // none but Report has some, the difference of the pointers is 2, the tab of Report. If no
        // category has any, the tab from the parameter stays.
        const auto found = std::ranges::find_if(kCategories, hasNew);
        if (found != std::end(kCategories)) tab = static_cast<int>(found - kCategories);
    }
    tabs.Select(tab);
}
void GUI_MailBoxWindow::OnClosed(bool) {
    ResourceEffectManager::Clear();
}

// The chosen tab and mail

EnumMailCategory GUI_MailBoxWindow::Category() const {
    // A negative index counts as the first category instead of reading before the array.
    return kCategories[std::max(tabs.Selected(), 0)];
}
// Looks the mail up by its ID on each call, so no member holds on to a mail that has since been
// replaced or deleted.
GUI_MailBoxWindow::Mail GUI_MailBoxWindow::Chosen() const {
    return m_chosen == 0 ? nullptr : User::MailContainer().GetData(m_chosen);
}
// Details are filed under the mail's ReferenceID, not under its own ID. The result is also null
// between the request in Read and its answer, so callers must check it even for kinds that have a
// detail.
Ptr<const MailDetailObj> GUI_MailBoxWindow::Detail() const {
    const Mail mail = Chosen();
    return mail ? User::MailDetailContainer().GetData(static_cast<std::uint64_t>(mail->ReferenceID)) : nullptr;
}
std::vector<GUI_MailBoxWindow::Mail> GUI_MailBoxWindow::Mails() const {  // offers of the shop first, then the newest
    auto mails = User::MailContainer().GetCategoryList(Category());
    // Sorts downwards by the pair, and true ranks above false. A shop package with ID 5 among
    // mails 7 and 9 thus gives the order 5, 9, 7. This takes a higher ID for a newer mail.
    std::ranges::sort(mails, std::greater(), [](const Mail& mail) {
        return std::tuple(mail->MailType == EnumMail::ShopPackage, mail->MyObjID);
    });
    return mails;
}

void GUI_MailBoxWindow::OnTab(int tab) {
    // Kept in the parameter, so that ChooseTab finds the player's last tab when it runs again.
    m_param.eCategory = static_cast<UICategory>(tab);
    // With no mail chosen, ShowAll picks the first one of the new tab. The ticks are dropped with
    // it, as they belong to mails of the tab that was left.
    m_chosen = 0;
    m_selectMode = m_allSelect = false;
    m_otherwise.clear();
    // The list has to be drawn before AskForMails, because AskForMore judges by the rows in the
    // sheet, which would still be those of the former tab.
    ShowAll();
    AskForMails();
}
void GUI_MailBoxWindow::Choose(std::uint64_t mailID) {
    // Choosing the same mail again must not change anything, or a click on it would undo the
    // translation and scroll its rewards back.
    if (mailID == m_chosen) return;
    m_chosen = mailID;
    m_isTranslated = false;
    for (UISheet* const rewards : {&*sheetMailRewardList, &*offer->shopMailSheet}) rewards->SetViewPosition(0, 0);
    const Mail mail = Chosen();
    // The ID is 0 if the tab has no mails, and then there is nothing to read.
    if (!mail) return;
    Read();
    const bool isOffer = mail->MailType == EnumMail::ShopPackage || mail->MailType == EnumMail::ShopBooking;
    // ShowOffer needs the package from the shop's data, which may be lacking or stale. The window
    // is drawn again when UI_PAYMENT_SHOP_UPDATED comes.
    if (isOffer) PaymentManager::BackgroundUpdateShop();
}

void GUI_MailBoxWindow::AskForMails() {
    // What was learned about the end of the list held for the earlier requests, perhaps for
    // another tab. Left at true, it would keep AskForMore from asking for anything.
    m_hasAll = false;
    Read();
    AskForMore();
}
// Makes two independent requests. The read mark is sent while the mail counts as unread, and the
// detail is requested if the mail refers to one that the client doesn't hold yet. Calling it again
// is harmless once both are settled.
void GUI_MailBoxWindow::Read() {
    const Mail mail = Chosen();
    if (!mail) return;
    const auto id = static_cast<std::int64_t>(mail->MyObjID);
    if (!mail->ReadFlags) {
        AskOnceFor<proto::GS_MAIL_READFLAGS_UPSERT_ACK>(mail->MyObjID, SendHandle::SendGS_MAIL_READFLAGS_UPSERT_REQ,
                                                        {id});
    }
    if (mail->ReferenceID == 0 || Detail()) return;
    AskOnceFor<proto::GS_MAIL_DETAIL_INFO_ACK>(mail->MyObjID, SendHandle::SendGS_MAIL_DETAIL_INFO_REQ, id);
}
// Requests the next page, which begins after the oldest mail that the client has.
void GUI_MailBoxWindow::AskForPage() {
    const std::uint64_t oldest = User::MailContainer().GetLastReqMailID(Category());
    const bool hasLeft =
        AskOnceFor<proto::GS_MAIL_INFO_ACK>(static_cast<std::uint64_t>(Category()), SendHandle::SendGS_MAIL_INFO_REQ,
                                            static_cast<std::int64_t>(oldest), Category(), kPage);
    // Remembered only with a request that really went out, so that OnPage compares with the ID
    // from which its page was asked.
    if (hasLeft) m_askedFrom = oldest;
}
// Asks for older mails once the player sees the end of the loaded pages. Those known before a login may follow below
// it, after a gap. The list may also be shorter than its view.
void GUI_MailBoxWindow::AskForMore() {
    const std::uint64_t oldest = User::MailContainer().GetLastReqMailID(Category());
    // Tells whether a row marks the end of the loaded pages: the empty gap row, which has no mail,
    // a mail no newer than the oldest requested one, or the last row. If the oldest is 40 and the
    // rows 55, 48 and 40 are in view, the row of 40 leads to a request. A shop package with ID 12
    // in the first row doesn't, unless it is also the last row.
    const auto isEnd = [&](int row) {
        const auto* const mail = sheetMailList->GetItemData<ItemData>(row);
        const bool isOnTop = mail && mail->type == EnumMail::ShopPackage;  // such mails come first, however old
        return !mail || (mail->id <= oldest && !isOnTop) || row == sheetMailList->ItemCount() - 1;
    };
    const auto seen = sheetMailList->GetItemsInViewport();
    // An oldest ID of 0 means that no page of this tab has come yet, so the first one is requested
    // whatever the list shows.
    if (!m_hasAll && (oldest == 0 || seen.empty() || std::ranges::any_of(seen, isEnd))) AskForPage();
}
void GUI_MailBoxWindow::OnPage(const proto::GS_MAIL_INFO_ACK& page) {
    if (page.Category() != static_cast<int>(Category())) return;  // the player has chosen another tab meanwhile
    // The end is reached if the page is empty or hasn't moved the oldest ID. Asked from 40, a page
    // that reaches down to 31 leaves m_hasAll false, even if it holds fewer mails than requested.
    // The container must have taken in the page before this runs, or the ID would seem unmoved and
    // paging would stop too early.
    m_hasAll = page.Mail().empty() || User::MailContainer().GetLastReqMailID(Category()) == m_askedFrom;
}
void GUI_MailBoxWindow::OnReceived() {
    ShowAll();
    ResourceEffectManager::PlayEffects();
    const Mail mail = Chosen();
    if (mail && mail->MailType == EnumMail::PayBack) Util::PlayPaybackEffect();
}

void GUI_MailBoxWindow::OnLockChanged(const UI_MAIL_STATE_CHANGE& mail) {
    ToastMessage::Show(Util::Text(mail.isLock ? "MAIL_SYSTEM_LOCK_THE_MESSAGE" : "MAIL_SYSTEM_OPEN_TEH_LOCK"));
    // The lock also changes the row in the list: a locked mail shows no expiry time and offers no
    // tick box.
    ShowAll();
}
void GUI_MailBoxWindow::OnShared() {
    ToastMessage::ShowFirst(Util::Text("COMMON_SYSTEM_MESSAGE_GUILD_CHAT_SEND_BATTLE_REPORT"));
}
void GUI_MailBoxWindow::OnGuildJoined(const UI_GUILD_CELEBRATE_POPUP& news) {
    // The news tells only whether the guild was created. The name comes from the player's own
    // guild data, which must already describe the new guild by now.
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    Open<GUI_GuildCelebratePopup>(
        {.bGuildCreate = news.bGuildCreate, .guildName = Util::MakeNameTagText("", guild.GuildNick, guild.GuildName)});
}

// The full redraw. It can be called at any time, and keeps the chosen mail as long as that mail is
// still in the tab.
void GUI_MailBoxWindow::ShowAll() {
    for (std::size_t i = 0; i < kTabs; ++i) {
        const TabMark& tab = m_goNudgeCategories[i];
        Util::SetCountIconUI(tab.mark, tab.lblCount, User::MailContainer().GetMailNewFlagCount(kCategories[i]));
    }
    const auto mails = Mails();
    const bool isThere = std::ranges::any_of(mails, [&](const Mail& mail) { return mail->MyObjID == m_chosen; });
    // Reached after a change of tab or when the chosen mail is gone. It has to precede ShowList,
    // whose rows mark the chosen mail.
    if (!isThere) Choose(mails.empty() ? 0 : mails[0]->MyObjID);
    ShowList();
    // Scrolls only when the choice was replaced, so a mere refresh leaves the player's position
    // alone. It comes after ShowList because the sheet needs the new rows first.
    if (!isThere) sheetMailList->SetViewPositionToItemAt(0);
    ShowMail();
}

// The list

void GUI_MailBoxWindow::ShowList() {
    const auto mails = Mails();
    const bool isAny = std::ranges::any_of(mails, [](const Mail& mail) { return !mail->IsLock; });
    // Locked mails can't be ticked, so selecting all makes no sense without an unlocked one. Three
    // locked mails give the message and end the select mode, while an empty tab ends it silently.
    // This must happen before the rows are built, since they read these flags.
    if (m_allSelect && !isAny) {
        if (!mails.empty()) ToastMessage::Show(Util::Text("MAIL_SYSTEM_NO_ALL_CHECK"));
        m_selectMode = m_allSelect = false;
        m_otherwise.clear();
    }
    const bool hasSelectMode = Category() == EnumMailCategory::Alarm || Category() == EnumMailCategory::Report;
    Show(btn_topSelectMode, hasSelectMode);
    go_bottomSelectMode->setActive(m_selectMode);
    spr_allSelectCheck->setActive(m_allSelect);
    std::vector<std::variant<ItemData, Gap>> rows;
    for (const Mail& mail : mails) {
        // Mails keep their times in seconds, while the clock functions take milliseconds, hence
        // the factor of 1000 here and the division for endsSoon below. A rest of 3,600,500 ms
        // counts as 3600 s there. Past the end the rest is negative, which also counts as ending
        // soon.
        const TimeSpan left = RealTimer::ToUtcTimeFrom(mail->EndTime * 1000) - RealTimer::UtcNow();
        const std::string expires = Util::TextFormat("MAIL_UI_TIME_EXPIRED", Util::TimeSpanToStringRoughly(left));
        rows.push_back(
            ItemData{.id = mail->MyObjID,
                     .type = mail->MailType,
                     .title = mail->GetTitle(),
                     .subTitle = mail->GetSubTitle(),
                     .level = mail->GetTargetLevel(),
                     .received = Util::RealTimeSpanToStringRoughly(mail->BeginTime * 1000),
                     .expires = mail->IsLock ? "" : expires,
                     .isRead = mail->ReadFlags,
                     .isLocked = mail->IsLock,
                     .hasReward = mail->CanReceive(),
                     .endsSoon = left.count() / 1000 <= COMMON_CONST_INFO::MAIL_EXPIRED_UI_CHANGE_TIME_SECOND,
                     .isShown = mail->MyObjID == m_chosen,
                     .hasBox = m_selectMode && !mail->IsLock,
                     .isTicked = IsTicked(*mail)});
    }
    if (m_selectMode && !rows.empty()) rows.push_back(Gap());
    // Each row has a key: a mail its ID, the gap 0. These can't clash, as 0 stands for no mail
    // throughout this window.
    sheetMailList->ShowItems<Block, GapBlock>(
        std::move(rows), Overloaded{[](const ItemData& mail) { return mail.id; }, [](const Gap&) { return 0; }});
}
// Sets every part, including those to be hidden, so that nothing remains from a mail that the
// block showed before.
void GUI_MailBoxWindow::Block::OnUpdatedBlock(const ItemData& mail) {
    const bool isOfCity = mail.type == EnumMail::BattleCity || mail.type == EnumMail::BattleFail_SiegeWar;
    lblMainTitle->text = mail.title;
    lblSubTitle->text = mail.subTitle;
    lblLevel->text = isOfCity ? "" : mail.level;
    lblTimeReceived->text = mail.received;
    lblTimeExpired->text = mail.expires;
    Util::LabelColorTo(lblTimeExpired, mail.endsSoon ? FONT_COLOR::RED_1 : FONT_COLOR::WHITE_2);
    Util::SetMailIconSprite(sprMailIcon, mail.type);
    sprMailIcon->alpha = mail.isRead ? 0.3f : 1;
    sprItemMark->setActive(mail.hasReward);
    sprLockMark->setActive(mail.isLocked);
    goShopFx->setActive(mail.type == EnumMail::ShopPackage);
    goNewMark->setActive(!mail.isRead);
    goSelected->setActive(mail.isShown);
    Show(btnCheckBox, mail.hasBox);
    sprCheckMark->setActive(mail.isTicked);
}

// The chosen mail

void GUI_MailBoxWindow::ShowMail() {
    const Mail mail = Chosen();
    const auto detail = Detail();
    head.object().setActive(mail != nullptr);
    if (mail) ShowHead(*mail);
    // Without a mail the parts get an empty one with ID 0, so that they clear what they showed
    // last. It lives only for the duration of the call, so they must not keep a reference to it.
    ShowView(mail ? *mail : MailObj(0), detail.get());
    ShowRewards(mail ? *mail : MailObj(0), detail.get());
    ShowBar(mail ? *mail : MailObj(0), detail.get());
    // Comes last, because it replaces the title and contents from ShowHead with those of the
    // package.
    ShowOffer();
}

void GUI_MailBoxWindow::ShowHead(const MailObj& mail) {
    // A range test, so the shop's kinds must stay next to each other in EnumMail. A kind inserted
    // between these two would be treated as one of the shop.
    const bool isOfShop = EnumMail::ShopPackage <= mail.MailType && mail.MailType <= EnumMail::ShopBookingEvent;
    const bool isOfEvent =
        mail.MailType == EnumMail::EventChallengeNormal || mail.MailType == EnumMail::EventChallengeExtreme;
    Util::SetPortraitRound(head->spr_Icon, head->customPortrait, isOfShop || isOfEvent ? 0 : mail.ImageID);
    // Must follow SetPortraitRound, which works on the same sprite.
    if (isOfShop) Util::SpriteTo(head->spr_Icon, "SPR_PORT_NPC_ROUND_03");
    Show(head->spr_Icon, !isOfEvent);
    head->go_iconRoot_event->setActive(isOfEvent);
    static constexpr EnumMail kHonours[] = {EnumMail::CastleUpgrade, EnumMail::SuperlatveItemGet,
                                            EnumMail::BattlePowerAchievement, EnumMail::RankingAchievement,
                                            EnumMail::SiegeWarWin};
    const bool isHonour = std::ranges::find(kHonours, mail.MailType) != std::end(kHonours);
    Util::SpriteTo(head->spr_Title, isHonour ? "MAIL_TITLE_CONGRATULATION" : "MAIL_TITLE_DEFAULT");
    const MailKind& kind = MailKindOf(mail.MailType);
    const MailView view = kind.view;
    // A report with a HostMailID doesn't count as the player's own, and gets neither the lock nor
    // the share button.
    const bool isReport = view == MailView::Battle || view == MailView::Scout, isOwn = mail.HostMailID == 0;
    // The text of a battle report is about the plunder, and is shown beside it.
    const bool isBattle = kind.bar == MailBar::Report || kind.bar == MailBar::LostReport;
    // These kinds use the mail's own title. The title of the contents is left empty for them,
    // which makes the line for lbl_Title fall back to GetTitle, as it also does for a mail whose
    // contents have no title.
    const bool ownTitle = isReport || view == MailView::Invalid || mail.MailType == EnumMail::ShopBookingEvent;
    const std::string title = ownTitle ? "" : mail.GetContentsTitle();
    // The stored translation is for one language. If the player has switched to another since, the
    // original text is shown again until a new translation is made.
    const bool isTranslated = m_isTranslated && mail.TraslatedLanguage == TranslateHelper::GetTranslateCode();
    head->lbl_Title->text = title.empty() ? mail.GetTitle() : title;
    head->lbl_Contents->text = isTranslated ? Util::AsWritten(mail.TraslatedText) : isBattle ? "" : mail.GetContents();
    head->lbl_Contents->userTypingText = CanTranslateMail(mail.MailType);
    Util::SpriteTo(head->spr_Lock, mail.IsLock ? "SPR_MAIL_LOCK_ICON" : "SPR_MAIL_UNLOCK_ICON");
    Show(head->btn_Lock, view != MailView::Package && (!isReport || isOwn));
    Show(head->btn_Share, isReport && isOwn);
    // An invitation to a guild counts as translatable for the text above, but has no button for
    // it.
    Show(head->btn_Translation, CanTranslateMail(mail.MailType) && mail.MailType != EnumMail::GuildInvite);
}

// Builds four lines: battle power, members, language, and the conditions for joining, separated by
// slashes. With 12 members and room for 50, the second line is "12/50".
static std::string TextOfGuild(const GuildSummaryInfo& guild) {
    static constexpr std::string_view kJoin[] = {"", "GUILD_UI_JOIN_CONDITION_FREE",
                                                 "GUILD_UI_JOIN_CONDITION_PERMISSION", "GUILD_UI_JOIN_CONDITION_BLOCK"};
    // The first entry of kJoin only fills place 0, so types 1 to 3 are known. Type 2 gives the
    // text for permission, while 0, 4 or a negative value leaves the part before the slash empty
    // instead of reading outside the array.
    const bool isKnown = 0 < guild.JoinType && guild.JoinType < std::ssize(kJoin);
    return Util::MakeAmountString(guild.BattlePower, {.fullset = true}) + "\n" + std::to_string(guild.MemberCount) +
           "/" + std::to_string(guild.MemberCap) + "\n" + Util::GetLanguageName(guild.Language) + "\n" +
           (isKnown ? Util::Text(kJoin[guild.JoinType]) : "") + "/" +
           Util::TextFormat("GUILD_UI_JOIN_REQUIREMENT_LV", guild.JoinLevel) + "/" +
           Util::TextFormat("GUILD_UI_JOIN_REQUIREMENT_AP", guild.JoinPower);
}
static std::string TimeOfBooking(const MailObj& mail) {
    // The result is empty if the table has no row for this package or if the mail is not a
    // ShopBookingEvent, so the extra label stays blank for other mails of the Booking view.
    const auto* const row = COMMON_SHOP_BOOKING_DM::Instance().GetTABLE(mail.CashPackageKind);
    if (!row || mail.MailType != EnumMail::ShopBookingEvent) return {};
    return Util::Text(row->NameTextKey) + "\n" + Util::DateTimeToStringFully(mail.BeginTime * 1000) + " ~ " +
           Util::DateTimeToStringFully(mail.EndTime * 1000);
}

void GUI_MailBoxWindow::ShowPicture(const MailObj& mail, const MailDetailObj* detail) {
    const MailView view = MailKindOf(mail.MailType).view;
    // A bookmark's picture comes from a table and needs no detail, but a guild's flag is read from
    // the detail and has to wait for it. The bookmark wins if both apply, and then the background
    // layer stays hidden.
    const bool isBookmark = mail.MailType == EnumMail::GuildBookmark, isOfGuild = view == MailView::Guild && detail;
    Show(head->spr_Picture, view == MailView::Booking || isBookmark || isOfGuild);
    Show(head->spr_PictureBG, isOfGuild && !isBookmark);
    if (view == MailView::Booking) Util::SpriteTo(head->spr_Picture, mail.MailSpriteKey);
    if (isBookmark) {
        const auto* const icon =
            COMMON_GUILD_INFO::Instance().GetBOOKMARKICON(static_cast<int>(mail.GuildBookMarkKind));
        if (icon) Util::SpriteTo(head->spr_Picture, icon->SpriteKey);
    } else if (isOfGuild) {
        // One number describes the whole flag. Symbol and background are two sprites, each looked
        // up from it.
        const std::int64_t flag = GuildSummaryInfo(*detail).GuildMark;
        Util::SpriteTo(head->spr_Picture, Util::GetGuildMarkSymbolSpriteKey(flag, Util::SpriteSize::Big));
        Util::SpriteTo(head->spr_PictureBG, Util::GetGuildMarkBackGroundSpriteKey(flag, Util::SpriteSize::Big));
    }
}
void GUI_MailBoxWindow::ShowView(const MailObj& mail, const MailDetailObj* detail) {
    ShowPicture(mail, detail);
    // The type of an empty mail says nothing, so it gets the plain text view, which switches off
    // the special views below.
    const MailView view = mail.MyObjID == 0 ? MailView::Text : MailKindOf(mail.MailType).view;
    const bool isTarget = view == MailView::Scout || view == MailView::Invalid;
    battle.object().setActive(view == MailView::Battle && detail);  // empty until the detail has come
    target.object().setActive(isTarget && detail);
    offer.object().setActive(view == MailView::Package);
    slot_Superlative.object().setActive(view == MailView::Highlight && !mail.HighlightObjID.IsEmpty());
    const bool isRanking = view == MailView::Ranking && detail;
    // The list stays empty for other views, so the loop can run over all slots and hide them
    // without touching a detail that may be null.
    const auto rankers = isRanking ? RankingReport(*detail).rankMembers : std::vector<RankMemberMailData>();
    // With 7 rankers, slots 0 to 6 are filled and 7 to 9 show the label for an empty place.
    // Rankers beyond the number of slots are not shown.
    for (std::size_t i = 0; i < rankSlots.size(); ++i) {
        rankSlots.objectAt(i).setActive(isRanking);
        rankSlots[i].go_rankerRoot->setActive(i < rankers.size());
        Show(rankSlots[i].lbl_emptyRanker, i >= rankers.size());
        if (i >= rankers.size()) continue;
        const RankMemberMailData& member = rankers[i];
        Util::SetPortraitRound(rankSlots[i].spr_rankerIcon, rankSlots[i].customPortrait, member.imageID);
        Util::SetCommanderRankUI(rankSlots[i].wrapper_Rank, member.CommanderRank);
        rankSlots[i].lbl_rankerLV->text = std::to_string(member.level);
        rankSlots[i].lbl_rankerTitle->text = Util::GetTextGuildName(member.guildNick, member.userName);
        rankSlots[i].lbl_rankerScore->text =
            Util::MakeAmountString(static_cast<std::int64_t>(member.score), {.fullset = true});
    }
    std::string extra;
    if (view == MailView::SiegeWar) extra = "D-" + std::to_string(mail.remainDay);
    if (view == MailView::Booking) extra = TimeOfBooking(mail);
    if (view == MailView::Guild && detail) {
        const GuildSummaryInfo guild(*detail);
        const bool isNamed = mail.MailType != EnumMail::GuildBookmark;  // a bookmark's title names the place
        extra =
            (isNamed ? Util::MakeNameTagText("", guild.GuildNick, guild.GuildName) + "\n" : "") + TextOfGuild(guild);
    }
    if (view == MailView::Highlight) {
        const ObjID& thing = mail.HighlightObjID;
        GUI_ItemSlot& slot = slot_Superlative->wrapper->SLOT();
        // A piece of equipment carries its level in Value1, so it is built from kind and level.
        // Any other thing is handed to the slot whole.
        if (thing.Category() == EnumCategory::Equipment) {
            slot.MakeEquipment({.KIND = static_cast<std::int64_t>(thing.KIND()), .level = thing.Value1()});
        } else {
            slot.Make(thing);
        }
        extra = Util::GetObjIDName(thing);
    }
    if (view == MailView::Battle && detail) battle->Show(mail, *detail);
    if (view == MailView::Invalid && detail) target->ShowInvalid(*detail);
    if (view == MailView::Scout && detail) {
        target->ShowScout(mail, *detail);
        // Replaces the contents set by ShowHead, so ShowHead has to run first. Until the detail
        // comes, the text from ShowHead remains.
        head->lbl_Contents->text = ScoutMessage(mail, *detail);
    }
    // Written for every view, also when empty, which clears the text of the mail shown before.
    head->lbl_Extra->text = extra;
}

void GUI_MailBoxWindow::ShowOffer() {
    const Mail mail = Chosen();
    if (!mail || (mail->MailType != EnumMail::ShopPackage && mail->MailType != EnumMail::ShopBooking)) return;
    // Null while the shop's data lacks this package. The loading sign is then shown, and the title
    // and contents from ShowHead stay.
    const auto package = PaymentManager::PackageShop().GetbyKind(mail->CashPackageKind);
    offer->m_goPackageLoading->setActive(!package);
    offer->m_goMailShopPage->setActive(package != nullptr);
    if (!package) return;
    head->lbl_Title->text = package->GetPackageName();
    head->lbl_Contents->text = package->GetPackageContents();
    // A booking takes just the texts from the package. Pictures, rewards, clock and purchase
    // button belong to a ShopPackage.
    if (mail->MailType == EnumMail::ShopBooking) return;
    Util::TextureFromPackageShopData(offer->tex_MainPackageTexture, offer->go_Group_Loading, *package);
    const auto* const look = CLIENT_SHOP_PACKAGE_INFO::Instance().GetHIGHLIGHTTABLE(mail->CashPackageKind);
    std::vector<OfferedReward> rows;
    for (const ObjID& reward : package->m_RewardItemList) {
        // The size before the insertion is the index of the new row, so the first SlotHighLight
        // rewards glow. With a value of 2 these are rows 0 and 1. Nothing glows after the purchase
        // or without a row in the table.
        rows.push_back({reward, look && !mail->PurchaseFlags && rows.size() < look->SlotHighLight});
    }
    offer->shopMailSheet->SetItems<OfferBlock>(std::move(rows));
    offer->go_ItemPurchased->setActive(mail->PurchaseFlags);
    offer->pictureEffect.Show(mail->PurchaseFlags ? "" : "FX_UI_MAILSHOP");
    offer->buttonEffect.Show(mail->PurchaseFlags ? "" : "FX_UI_MAILSHOP_BUTTON");
    ShowOfferTime();
}
void GUI_MailBoxWindow::OfferBlock::OnUpdatedBlock(const OfferedReward& row) {
    Util::SpriteTo(Spr_ItemImage, Util::GetIconSpriteKey(row.reward.ContentID()));
    ShowText(lbl_ItemName, Util::Text(Util::GetItemAmount(row.reward)));
    lbl_ItemCount->text = std::to_string(ObjIDAnalyzer::GetPropertyValue(row.reward));
    fxdm1.Show(row.glows ? "FX_UI_FLASHSALE_ITEM_01" : "");
    fxdm2.Show(row.glows ? "FX_UI_FLASHSALE_ITEM_02" : "");
}
void GUI_MailBoxWindow::ShowOfferTime() {  // also every second, since the offer can end meanwhile
    const Mail mail = Chosen();
    // The timer fires whatever mail is chosen, so other kinds and an empty choice have to be
    // turned away here.
    if (!mail || mail->MailType != EnumMail::ShopPackage) return;
    const auto package = PaymentManager::PackageShop().GetbyKind(mail->CashPackageKind);
    if (!package) return;
    offer->clock->Update(RealTimer::ToUtcTimeFrom(mail->EndTime * 1000));
    // The purchase can be recorded in the mail or in the package, and either one closes the offer,
    // as does the end of the mail's time.
    const bool canBuy = !mail->IsPastEnd() && !mail->PurchaseFlags && !package->bBuyItem;
    offer->btn_Purchase->Show(*package, canBuy, static_cast<std::int64_t>(mail->MyObjID));
}

// Merges all gem rewards into one entry at the front and keeps the others in their order. Gems
// 100, an item and gems 50 become gems 150 and the item. Without gems the list comes back as it
// was.
static std::vector<ObjID> WithGemsTogether(const std::vector<ObjID>& rewards) {
    std::vector<ObjID> listed;
    ObjID gems;
    for (const ObjID& reward : rewards) {
        if (reward.Category() == EnumCategory::Gem) {
            gems = reward.ModValue1(static_cast<std::uint64_t>(gems.Value1() + reward.Value1()));
        } else {
            listed.push_back(reward);
        }
    }
    if (!gems.IsEmpty()) listed.insert(listed.begin(), gems);
    return listed;
}
// Finds the hero that the player took prisoner in this battle, or nothing if somebody else or
// nobody made the capture. Squads without a hero are skipped. If several heroes are imprisoned,
// the last one found is returned, since emplace replaces the earlier one.
static std::optional<ShownHero> PrisonerOf(const BattleReport& report) {
    std::optional<ShownHero> prisoner;
    if (report.captureUserID != User::ObjID()) return prisoner;
    for (const BattleUserMailData& member : report.defenderMembers) {
        for (const BattleSquadMailData& squad : member.squadList) {
            const auto& hero = squad.heroData;
            if (!hero || hero->HeroState != EnumHeroState::Imprisoned) continue;
            prisoner.emplace(static_cast<std::int64_t>(hero->kind), hero->level,
                             Util::HeroStep{hero->AwakenLevel, hero->AwakenPiece});
        }
    }
    return prisoner;
}
void GUI_MailBoxWindow::ShowRewards(const MailObj& mail, const MailDetailObj* detail) {
    const MailKind& kind = MailKindOf(mail.MailType);
    std::vector<Reward> rows;
    std::string title, info;
    // This test must stay first, because the branches for Report and Scout read the detail without
    // checking it again. A LostReport is not included: it goes through the last branch and gets
    // its fixed texts further down.
    if (!detail && (kind.bar == MailBar::Report || kind.bar == MailBar::Scout)) {
        // The detail hasn't arrived yet.
    } else if (kind.bar == MailBar::Report) {
        // The prisoner is put ahead of the plunder, in a row of its own that has no item.
        if (const auto prisoner = PrisonerOf(BattleReport(*detail))) rows.push_back({.prisoner = prisoner});
        for (const ObjID& plunder : mail.MailPlunders) rows.push_back({.reward = plunder});
        if (kind.listsRewards) title = mail.GetContentsTitle(), info = mail.GetContents();
    } else if (kind.bar == MailBar::Scout) {
        // These are resources that could be plundered, not gains of the player, so their rows are
        // never marked as taken.
        for (const auto& [resource, amount] : ScoutReport(*detail).plunderList) {
            rows.push_back({.reward = ObjID(EnumCategory::Resource, resource, amount)});
        }
        if (kind.listsRewards) title = Util::Text("MAIL_UI_ITEM_PLUNDER_ABLE");
        info = Util::Text(rows.empty() ? "MAIL_SCOUT_NO_RESOURCE" : "COMMON_SYSTEM_MESSAGE_SCOUT_CONDITION");
    } else {
        for (const ObjID& reward : WithGemsTogether(mail.MailRewards)) {
            rows.push_back({.reward = reward, .isTaken = !mail.CanReceive()});
        }
    }
    if (kind.bar == MailBar::LostReport) {
        title = Util::Text("MAIL_UI_REPORT_FAIL_TITLE");
        info = Util::Text("MAIL_UI_REPORT_FAIL_CONTENTS");
    }
    lbl_sheetRewardTitle->text = title;
    lbl_sheetMailRewardInfo->text = info;
    // Asked before the next line moves the rows away, after which their number could no longer be
    // relied on.
    Show(sheetMailRewardList, kind.listsRewards && !rows.empty());
    sheetMailRewardList->SetItems<RewardBlock>(std::move(rows));
}
void GUI_MailBoxWindow::RewardBlock::OnUpdatedBlock(const Reward& reward) {
    // A block has both slots and shows one of them, so both are switched on every update.
    itemSlot.object().setActive(!reward.prisoner);
    heroSlot.object().setActive(reward.prisoner.has_value());
    if (reward.prisoner) {
        return heroSlot->Show(*reward.prisoner, {.use = Util::MakeHeroUseState(EnumHeroState::Imprisoned)});
    }
    itemSlot->Show(reward.reward);
    constexpr std::int64_t kOfKill = 1, kOfDefence = 2;  // why the reward was given
    // Value2 holds the reason in these rows. Values other than the two above set no label.
    const std::int64_t reason = reward.reward.Value2();
    if (reason == kOfKill) (*itemSlot)->SetBuffText(true, Util::Text("COMMON_UI_EMPIREKILL_TITLE"));
    if (reason == kOfDefence) (*itemSlot)->SetBuffText(true, Util::Text("MAIL_BATTLE_ITEM_DEFENCE"));
    (*itemSlot)->SetDimmed(reward.isTaken);
    (*itemSlot)->SetChecked(reward.isTaken);
}

void GUI_MailBoxWindow::ShowBar(const MailObj& mail, const MailDetailObj* detail) {
    using enum MailBar;
    // Without a mail the bar is None. No test below matches it, so all buttons of the bar are
    // hidden.
    const MailBar bar = mail.MyObjID == 0 ? None : MailKindOf(mail.MailType).bar;
    const auto isOneOf = [&](std::initializer_list<MailBar> bars) {
        return std::ranges::find(bars, bar) != bars.end();
    };
    // A mail of this bar that brings nothing shows neither the receive button nor the detail
    // button.
    const bool brings = bar == Rewards && !mail.MailRewards.empty();
    Show(btnReceiveItems, brings || isOneOf({Booking, Event}));
    SetUsable(btnReceiveItems, !mail.IsPastEnd() && mail.CanReceive());
    Show(btnShowDetail, brings || isOneOf({Report, LostReport, MailBar::Scout, Event}));
    // For Rewards and LostReport the detail button is visible but disabled. A Report enables it
    // once its detail has come, while Scout and Event don't wait for that.
    SetUsable(btnShowDetail, isOneOf({MailBar::Scout, Event}) || (bar == Report && detail));
    const bool isChallenge = bar == Event && mail.MailType != EnumMail::InvasionRoundReward;
    Util::TextTo(lbl_detailBtn, isChallenge    ? "COMMON_UI_MAIL_BUTTON_CHALLENGE_EVENT"
                                : bar == Event ? "BASE_UI_COMBAT_RESULT"
                                               : "COMMON_UI_MAIL_BUTTON_VIEW_DETAILS");
    Show(btnReplay, isOneOf({Report, LostReport}));
    // The checks run from left to right, so the report is read only if there is a detail. A battle
    // without a squad has nothing to replay.
    SetUsable(btnReplay, bar == Report && detail && BattleReport(*detail).ExistSquad());

    const bool isInvitation = bar == Invitation;
    // The guild is known only from the detail. Until then its ID is empty, which keeps both guild
    // buttons disabled though visible.
    const ObjID guild = isInvitation && detail ? GuildSummaryInfo(*detail).GuildID : ObjID();
    Show(btnGuildJoin, isInvitation);
    Show(btnGuildInfo, isInvitation);
    // Joining needs a known guild other than the player's own, and an invitation that is neither
    // used nor past its end.
    SetUsable(btnGuildJoin, !guild.IsEmpty() && guild != User::Instance().GuildID && !mail.AcceptInvite &&
                                !mail.PurchaseFlags && !mail.IsPastEnd());
    SetUsable(btnGuildInfo, !guild.IsEmpty());
    Util::TextTo(lblGuildInfo, "COMMON_UI_GUILD_MANAGE_OPTION_INFO");
    Show(btn_moveShop, bar == Booking);

    const bool isBlocked = ChatManager::ChatBlockContainer().IsBlockUser(static_cast<std::int64_t>(mail.HostUserID));
    Show(btnBlock, bar == Writer);
    // Disabled is just the look for a sender who is already blocked. Clicks still arrive, as set
    // up in OnBuilt, and the label below then offers to unblock.
    SetUsable(btnBlock, !isBlocked);
    Show(btnAnswer, bar == Writer);
    Util::TextTo(btnBlockLabel, isBlocked ? "MAIL_UI_BAN_UNBLOCK" : "MAIL_UI_BAN_BLOCK");
}

static const Named<GUI_MailBoxWindow> s_named;

}  // namespace game
