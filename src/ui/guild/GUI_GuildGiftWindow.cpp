/*
 * Lists the gifts sent to the guild, lets the player receive or delete them, and runs the guild's
 * gift box, which members shoot at with bullets. Model events redraw the list and the box; packets
 * from the server start the animations and rewards. A burst of shots is counted locally in
 * m_burst: Press starts it, Fire counts, and EndBurst sends the total once. Until the server
 * answers, ShowBox subtracts the burst from the model's numbers, and ForgetBurst then drops it so
 * that nothing is subtracted twice. No new burst can start while the last one is unanswered.
 */
#include "ui/guild/GUI_GuildGiftWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ContentStateManager.h"
#include "model/player/PackageLocalizationManager.h"
#include "net/messages/Take.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "requests/Guild.h"
#include "requests/Player.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/items/ListedContent.h"
#include "ui/main/GUI_ResourceDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_HonorCashPopup.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {
using GiftRow = COMMON_GUILD_GIFT_INFO::tagTABLE;
using enum EnumResourcePoint;

// The row depends on both the gift's kind and its value, and is null if the table has no such
// pair; callers test for that.
static const GiftRow* RowOf(const GuildGiftObj& gift) {
    return COMMON_GUILD_GIFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(gift.MyObjID.KIND()), gift.value);
}
static bool IsOn(EnumContentState state) {
    return Global::ContentStateManager().GetContentStateActive(state);
}

std::string GUI_GuildGiftWindow::MainTitle() const {
    return Util::MakeNameTagText("", MyGuild::BaseInfo().GuildNick, MyGuild::BaseInfo().GuildName);
}
void GUI_GuildGiftWindow::OnBuilt() {
    using Me = GUI_GuildGiftWindow;
    Asks(&Me::AskForNames);
    // Besides the gifts themselves, the titles depend on the package names, and the buttons on
    // content states and on the buff for receiving all.
    Draws(&Me::ShowGifts, {ID::DATA_BASE_INFO_GUILD_GIFT, ID::DATA_BASE_INFO_PACKAGE_LOCALIZATION,
                           ID::DATA_BASE_INFO_CONTENTSTATE, ID::UPDATE_USER_BUFF});
    // The member event is needed because the player's bullets and the number of boxes to open are
    // kept on the member object.
    Draws(&Me::ShowBox, {ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX, ID::DATA_BASE_INFO_GUILD_MEMBER});
    tabs.Bind(this, &Me::OnTab);
    BindSheetEvent(sheetGifts, eSheetEvent::ItemNotify, &Me::OnClickGift);
    BindControlEvent(btn_ReceiveAll, &Me::OnClickReceiveAll);
    BindControlEvent(btn_Honor, &Me::OnClickHonor);
    BindControlEvent(btn_Delete, &Me::OnClickDelete);
    ReceivePacket(&Me::OnReceived);
    BindControlEvent(btn_Box, &Me::OnClickBox);
    ReceivePacket(&Me::OnBoxOpened);
    BindControlEvent(btn_OK, &Me::CloseRewards);
    btn_Fire->onPress.add({*this, [this] { Press(); }});
    btn_Fire->onRelease.add({*this, [this] { Release(); }});
    ReceivePacket(&Me::OnBurstAnswered);
    ReceiveGameEvent(ID::NET_CONNECTION_STATE, &Me::OnConnection);
    Every(1s, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildGiftWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this,
                                  .style = eWindowTitleMenuBarStyle::BackGround_Help,
                                  .HelpPopupKIND = CLIENT_HELP_POPUP_INFO::KIND_GUILD_GIFT});
    // Clears what an earlier visit may have left behind: a burst, the rewards' dimmer and the
    // explosion.
    m_burst = {};
    Show(go_Dimmer, false);
    Show(btn_OK, false);
    Show(go_Explosion, false);
    tabs.Select(0);
}
void GUI_GuildGiftWindow::AskForNames() {
    // Names are asked for only if they are to come from the localization data and none have been
    // loaded yet.
    if (!IsOn(EnumContentState::GUILD_GIFT_BY_PKGNAME) && Global::PackageLocalizationManager().Count() == 0) {
        AskOnce<proto::GS_USER_PACKAGE_LOCALIZATION_ACK>(SendHandle::SendGS_USER_PACKAGE_LOCALIZATION_REQ);
    }
}
void GUI_GuildGiftWindow::OnClosed(bool) {
    // An active dimmer means that the rewards of a box are on show, and their display has to close
    // along with this window.
    if (go_Dimmer->activeSelf()) CloseRewards();
    Release();  // sends the bullets that were already shot
}

// The list

void GUI_GuildGiftWindow::OnTab(int) {
    // The rows of the new tab have to be in the sheet before it scrolls to the top.
    ShowGifts();
    sheetGifts->SetViewPositionToItemAt(0);
}
// The right to receive all gifts at once comes from a buff, separately for rare gifts and for the
// rest. Any type other than GIFT_EPIC counts as the rest.
static bool ReceivesAll(GIFT_TYPE type) {
    const auto gifts = type == GIFT_TYPE::GIFT_EPIC ? EnumCategory::GuildRareGift : EnumCategory::GuildGift;
    return BuffContents::Commander.ExistsBuff(BuffContents::EffectID(EnumBuffCategory::ExistReceiveAll, gifts));
}
void GUI_GuildGiftWindow::ShowGifts() {
    const auto& gifts = MyGuild::GuildGiftContainer();
    std::vector<ItemData> rows;
    for (const auto& gift : gifts.GetGifts(Type())) {
        // Expired gifts are left out whenever the list is built, but one that expires while on
        // show stays until the next build.
        if (!gift->IsExpired() && !gift->IsRemove()) rows.push_back({gift});
    }
    Show(btn_Delete, !rows.empty());
    sheetGifts->ShowItems<Block>(std::move(rows), &ItemData::ID);
    for (std::size_t tab = 0; tab < marks.size(); ++tab) {
        // Tabs count from 0 and gift types from 1, so the first mark belongs to type 1.
        const auto type = static_cast<GIFT_TYPE>(tab + 1);
        Util::SetCountIconUI(marks[tab].go_New, marks[tab].lbl_New, gifts.CanReceiveGiftCount(type));
    }
    // Switches off both buttons, but only on the rare tab. Otherwise exactly one of them shows:
    // receive all with the buff, the honor offer without it.
    const bool isOff = Type() == GIFT_TYPE::GIFT_EPIC && IsOn(EnumContentState::GUILD_RARE_GIFT_OFF);
    Show(btn_ReceiveAll, !isOff && ReceivesAll(Type()));
    Show(btn_Honor, !isOff && !ReceivesAll(Type()));
}
void GUI_GuildGiftWindow::PassTime() {  // an expired gift stays listed, and a click tells why it can't be received
    sheetGifts->UpdateItemsInViewport();
}

static std::int64_t PointsOf(const GiftRow& row, EnumResourcePoint point) {
    // Compares without the amount, which is then read from Value1. Gifts without such points give
    // 0.
    const auto found =
        std::ranges::find(row.Rewards, ObjID::MakeContentID(EnumCategory::Resource, point), &ObjID::ContentID);
    return found == row.Rewards.end() ? 0 : found->Value1();
}
// The package that a member has bought, which has brought this gift to the whole guild; empty for other gifts.
static ObjID PackageOf(const GiftRow& row) {
    const auto package =
        std::ranges::find(row.Rewards, EnumCategory::Package, [](const ObjID& reward) { return reward.Category(); });
    // A package among the rewards of any other gift type is ignored, and the gift keeps its usual
    // title.
    const bool isBought = static_cast<GIFT_TYPE>(row.Type) == GIFT_TYPE::GIFT_EPIC && package != row.Rewards.end();
    return isBought ? *package : ObjID();
}
static std::string PackageName(const GuildGiftObj& gift, const ObjID& package) {
    // With this content state on, the name comes with the gift itself. With it off, the localized
    // name is preferred, and the gift's own name is used if none is known.
    const auto known = IsOn(EnumContentState::GUILD_GIFT_BY_PKGNAME)
                           ? nullptr
                           : Global::PackageLocalizationManager().GetData(package.KIND());
    return known ? known->PackageName : gift.PackageName;
}
static std::string SubTitleOf(const GuildGiftObj& gift, const GiftRow& row) {
    if (const std::string name = PackageName(gift, PackageOf(row)); !name.empty()) {
        return Util::TextFormat("COMMON_UI_GUILD_PURCHAS_GIFT_SUB_TITLE", Util::AsWritten(gift.SenderName),
                                Util::AsWritten(name));
    }
    std::vector<std::string> params;
    for (std::size_t i = 0; i < gift.Params.size(); ++i) {
        // TextkeyIndex holds the positions of parameters that are text keys. With three parameters
        // and TextkeyIndex {1}, the middle one is translated, while the first and the last are
        // shown as written.
        const bool isKey = std::ranges::count(gift.TextkeyIndex, static_cast<std::int32_t>(i)) > 0;
        params.push_back(isKey ? Util::Text(gift.Params[i]) : Util::AsWritten(gift.Params[i]));
    }
    return Util::TextFormatAll(row.SubText, std::vector<FormatArgument>(params.begin(), params.end()));
}
void GUI_GuildGiftWindow::Block::OnUpdatedBlock(const ItemData& item) {
    const GuildGiftObj& gift = *item.gift;
    const GiftRow* const row = RowOf(gift);
    if (!row) return;
    const ObjID package = PackageOf(*row);
    lbl_Title->text =
        package.IsEmpty() ? Util::TextFormat(row->TitleText, Util::AsWritten(gift.SenderName)) : NameOfContent(package);
    lbl_SubTitle->text = SubTitleOf(gift, *row);
    Util::SetPortraitRound(spr_Face, customPortrait, gift.SenderPotraitID);
    game::Show(go_Alliance, gift.IsFromAlliance);
    // Shows the gift's own item if it has one, otherwise the first reward in the table, and an
    // empty slot if there is neither.
    slot->Show(!gift.RewardItem.IsEmpty() ? gift.RewardItem : row->Rewards.empty() ? ObjID() : row->Rewards.front());
    // Kinds above ExpireKind are personal gifts and show no countdown. A gift that has been
    // received shows none either.
    const bool isPersonal = gift.MyObjID.KIND() > static_cast<std::uint64_t>(EnumGuildGiftKind::ExpireKind);
    time.Show(!isPersonal && !gift.RewardFlag);
    constexpr std::int64_t kSecond = 1000, kHour = 3600 * kSecond;
    const std::int64_t begin = gift.Date * kSecond;
    // Date is in seconds and the countdown in milliseconds. Were the limit 24 hours, a Date of
    // 1000 would run from 1000000 to 87400000.
    time.Update(begin, begin + COMMON_GUILD_GIFT_INFO::GIFT_EXPIRE_HOUR * kHour);
    game::Show(btn_Receive, !gift.RewardFlag);
    game::Show(go_Received, gift.RewardFlag);
    lbl_Exp->text = Util::WholeAmount(PointsOf(*row, GuildGiftExp));
    lbl_Bullet->text = Util::WholeAmount(PointsOf(*row, GuildGiftBulletPoint));
}

// Receiving

static bool FitsCastle(const GiftRow& row) {  // the castle's level has to be in one of the gift's ranges
    const auto isCastle = [](const ObjID& each) { return each.Category() == EnumCategory::Building; };
    // A gift without any building requirement suits every castle. Otherwise one matching range is
    // enough, with both ends included: for ranges 1 to 10 and 20 to 25, level 22 fits and level 15
    // doesn't.
    if (std::ranges::none_of(row.Requirements, isCastle)) return true;
    const int level = User::CastleLevel();
    return std::ranges::any_of(row.Requirements, [&](const ObjID& each) {
        return isCastle(each) && static_cast<std::int64_t>(each.Value1()) <= level &&
               level <= static_cast<std::int64_t>(each.Value2());
    });
}
void GUI_GuildGiftWindow::OnClickGift(ItemData& item) {
    const GuildGiftObj& gift = *item.gift;
    // Comes first, because a gift can expire while it is still listed and the player should learn
    // the reason.
    if (gift.IsExpired()) return void(ToastMessage::Show(Util::Text("E_GUILD_GIFT_TIME_EXPIRED")));
    const GiftRow* const row = RowOf(gift);
    if (!row || gift.RewardFlag) return;
    // A gift that doesn't fit the castle becomes an empty list, for which Receive shows its
    // message instead of sending.
    Receive(FitsCastle(*row) ? std::vector{gift.MyObjID} : std::vector<ObjID>());
}
void GUI_GuildGiftWindow::OnClickReceiveAll() {
    if (!ReceivesAll(Type())) return;
    std::vector<ObjID> wanted;
    for (const ItemData* const item : sheetGifts->GetAllItemDatas<ItemData>()) {
        // The limit counts gifts that will be asked for, not rows passed over, so received or
        // unsuitable gifts take up no room in the request.
        if (std::ssize(wanted) >= COMMON_CONST_INFO::GUILD_GIFT_REWARD_REQ_COUNT_MAX) break;
        const GiftRow* const row = RowOf(*item->gift);
        if (item->gift->CanReceive() && row && FitsCastle(*row)) wanted.push_back(item->gift->MyObjID);
    }
    Receive(wanted);
    // Brings a gift that is still to be received into view. This matters because OnReceived lets
    // points fly only from rows in the viewport.
    sheetGifts->SetViewPositionToItemAt(
        sheetGifts->FindItemIndexByData<ItemData>([](const ItemData& item) { return !item.gift->RewardFlag; }));
}
void GUI_GuildGiftWindow::Receive(const std::vector<ObjID>& gifts) {
    if (gifts.empty()) return void(ToastMessage::Show(Util::Text("GUILD_UI_GUILD_GIFT_NONE")));
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return;
    AskOnce<proto::GS_GUILD_GIFT_REWARD_ACK>([&] {
        // The reload sound is for a player who had no bullets. It sits inside the function so that
        // it plays only when AskOnce goes on to make the request.
        if (me->GiftBoxBulletPoint < 1) SoundManager::Play_SFX(Defines::SFX_DIRECT_MACHINGUN_RELOAD);
        return SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(static_cast<std::int32_t>(Type()), gifts);
    });
}
void GUI_GuildGiftWindow::OnReceived(const proto::GS_GUILD_GIFT_REWARD_ACK& answer) {
    const auto received = Taken<std::vector<ObjID>>(answer.GiftID());
    const std::vector<int> seen = sheetGifts->GetItemsInViewport();
    // Stays -1 if none of the received gifts is in view. The test below checks this before it
    // reads seen.front(), so an empty viewport is never read.
    int last = -1;
    for (const int index : seen) {
        const ItemData* const item = sheetGifts->GetItemData<ItemData>(index);
        const Block* const row = sheetGifts->GetSheetBlockHandler<Block>(index);
        // A row counts only if the model already marks its gift as received and the answer names
        // it.
        if (!item || !row || !item->gift->RewardFlag || std::ranges::count(received, item->ID()) == 0) continue;
        FlyPoints(*row);
        last = index;
    }
    // Scrolls so that the next gift comes to where the player has touched the last one.
    if (received.size() != 1 || last < 0 || last > seen.front() + 1) return;
    // With a viewport 900 high and blocks of 150, six rows fit. If the gift at index 3 was
    // received, index 9 is brought into view, which leaves 4 to 9 on show. In a list of eight the
    // target is capped at index 7, and at least one row is always counted.
    const float rows = sheetGifts->GetViewportExtents().height / sheetGifts->m_itemBlockSize->height;
    const int lowest = std::min(last + std::max(static_cast<int>(rows), 1), sheetGifts->ItemCount() - 1);
    sheetGifts->SetViewPositionToItemAt(lowest, EnumScrollMode::Animated, EnumScrollPlace::Inside);
}
// Gives null for any other kind of point. FlyPoints dereferences the result, so a point added to
// its loop needs an icon here as well.
Sprite* GUI_GuildGiftWindow::GetGuildResourceIcon(EnumResourcePoint point) const {
    return point == GuildGiftBulletPoint ? spr_Bullet.get() : point == GuildGiftExp ? spr_Exp.get() : nullptr;
}
void GUI_GuildGiftWindow::FlyPoints(const Block& row) {
    const GiftRow* const gift = RowOf(*row.GetItemData()->gift);
    for (const EnumResourcePoint point : {GuildGiftExp, GuildGiftBulletPoint}) {
        const std::int64_t amount = gift ? PointsOf(*gift, point) : 0;
        if (amount < 1) continue;
        GUI_ResourceDirector::Fly(
            row.object(), *GetGuildResourceIcon(point),
            {.content = ObjID(EnumCategory::Resource, point, amount), .sfxID = Defines::SFX_UI_BUTTON_ACQ});
    }
}

void GUI_GuildGiftWindow::OnClickHonor() {
    Open<GUI_GuildJoinNoticePopup>(HonorOffer());
}
void GUI_GuildGiftWindow::OnClickDelete() {
    // The type is fixed when the question is put, so a later change of tab doesn't change which
    // gifts are deleted.
    Ask(Util::Text("GUILD_UI_GIFT_DELETE"), Util::Text("GUILD_POPUP_DELETE_CONFIRM_DESC"), &GUI_GuildGiftWindow::Delete,
        static_cast<int>(Type()));
}
void GUI_GuildGiftWindow::Delete(int type) {
    // The sound depends on the result of AskOnce, so pressing again while a request is waiting
    // doesn't play it.
    if (AskOnce<proto::GS_GUILD_GIFT_DELETE_ACK>(SendHandle::SendGS_GUILD_GIFT_DELETE_REQ, type))
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_ELIMINATION);
}

// The box

static const COMMON_GUILD_GIFT_INFO::tagBOX* BoxRow() {  // null while there is no box
    const auto& box = MyGuild::GuildGiftContainer().GiftBox();
    return box ? COMMON_GUILD_GIFT_INFO::Instance().GetBOX(box->KIND, box->Level) : nullptr;
}
// With a maximum of 100 and 70 damage done, 30 is left. Never below 0, and 0 without a box, which
// keeps Press from starting.
static std::int64_t RoomInBox() {  // damage that the box still takes
    const auto* const row = BoxRow();
    return row ? std::max<std::int64_t>(row->MaxDamagePoint - MyGuild::GuildGiftContainer().GetGiftBoxDamagePoint(), 0)
               : 0;
}
static float PartOf(std::int64_t amount, std::int64_t most) {
    return most > 0 ? static_cast<float>(amount) / static_cast<float>(most) : 0;
}
void GUI_GuildGiftWindow::ShowBox() {
    const auto* const row = BoxRow();
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    Show(go_Box, row && me);
    // From here on a box surely exists, because BoxRow is null without one, and it can be
    // dereferenced.
    if (!row || !me) return;
    const GuildGiftBox& box = *MyGuild::GuildGiftContainer().GiftBox();
    lbl_BoxName->text = Util::Text(row->Name);
    lbl_BoxLevel->text = Util::GetTextLevel(box.Level);
    // A row with MaxExp 0 has no next level: the numbers give way to the mark for the highest
    // level and the bar is full.
    const bool isHighest = row->MaxExp == 0;
    Show(go_MaxLevel, isHighest);
    Show(lbl_BoxExp, !isHighest);
    lbl_BoxExp->text = Util::WholeAmount(box.Exp) + "/" + Util::WholeAmount(row->MaxExp);
    prog_BoxExp->value = isHighest ? 1 : PartOf(box.Exp, row->MaxExp);
    // The burst isn't in the model yet, so it is subtracted here and from the bullets below. With
    // room for 30 and 12 points shot, 18 is shown. The limit at 0 covers a model that has changed
    // in the meantime.
    const std::int64_t left = std::max<std::int64_t>(RoomInBox() - m_burst.points, 0);
    lbl_BoxDamage->text = Util::WholeAmount(left) + "/" + Util::WholeAmount(row->MaxDamagePoint);
    prog_BoxDamage->value = PartOf(left, row->MaxDamagePoint);
    lbl_Bullet->text = Util::WholeAmount(std::max<std::int64_t>(me->GiftBoxBulletPoint - m_burst.points, 0));
    Util::SetCountIconUI(go_BoxNew, lbl_BoxNew, me->GiftBoxCount);
}
void GUI_GuildGiftWindow::OnClickBox() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (me && me->GiftBoxCount > 0) {
        AskOnce<proto::GS_GUILD_GIFTBOX_REWARD_ACK>(SendHandle::SendGS_GUILD_GIFTBOX_REWARD_REQ);
    }
}
void GUI_GuildGiftWindow::OnBoxOpened(const proto::GS_GUILD_GIFTBOX_REWARD_ACK& answer) {
    if (!BoxRow()) return;
    Show(go_Dimmer, true);
    // The rewards may finish appearing after the window has closed or the dimmer has gone, and
    // then the button must not come up.
    const auto showOK = [window = Ref(this)] {
        if (window && window->go_Dimmer->activeSelf()) Show(window->btn_OK, true);
    };
    // If this returns false, the dimmer has to go at once, since the button that would remove it
    // is shown only through showOK.
    if (!GUI_RewardItemDirector::ReserveResourceDirector(Taken<std::vector<ObjID>>(answer.Rewards()),
                                                         {.immediately = true, .oneByOne = false, .onShown = showOK})) {
        Show(go_Dimmer, false);  // resources alone open no window
    }
}
void GUI_GuildGiftWindow::CloseRewards() {
    Show(btn_OK, false);
    Show(go_Dimmer, false);
    GuiScene()->CloseDisplay<GUI_RewardItemDirector>();
}

// The gun

void GUI_GuildGiftWindow::Press() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // IsBurstAnswered comes last because it may bring up the waiting screen, which should appear
    // only if the player could otherwise shoot.
    if (!IsOpened() || m_isFiring || !me || RoomInBox() < 1 || !IsBurstAnswered()) return;
    if (me->GiftBoxBulletPoint < 1) return SoundManager::Play_SFX(Defines::SFX_DIRECT_MACHINGUN_BLANK);
    // Takes both limits from the model at the start, as neither the bullets nor the room there
    // change with the single shots.
    m_burst = {.bullets = me->GiftBoxBulletPoint, .room = RoomInBox()};
    // Has to be set before the routine runs, because EndBurst does nothing without it.
    m_isFiring = true;
    m_firing = run(Fire());
}
// Draws, waits a tenth of a second and only then shoots, so letting go before the first wait is
// over costs no bullet. EndBurst draws the result of the last shot.
Routine GUI_GuildGiftWindow::Fire() {
    do {
        ShowBox();
        co_await seconds(0.1);
    } while (m_burst.Shoot());
    EndBurst();
}
void GUI_GuildGiftWindow::Release() {
    // Stops the routine first, so that no shot is added after the total has been sent.
    m_firing.stop();
    EndBurst();
}
void GUI_GuildGiftWindow::EndBurst() {
    // A burst can end by itself in Fire and again when the button is released or the window
    // closes. Clearing the flag here makes sure that only the first call has any effect.
    if (!std::exchange(m_isFiring, false)) return;
    if (m_burst.end == GiftBurst::End::OutOfBullets) SoundManager::Play_SFX(Defines::SFX_DIRECT_MACHINGUN_EXHAUSTION);
    if (m_burst.end == GiftBurst::End::BoxIsFull) {  // restarts the explosion
        Show(go_Explosion, false);
        Show(go_Explosion, true);
    }
    // A burst without a shot isn't sent, nor is one that ends after the player has left the guild,
    // which also closes this window.
    if (m_burst.points > 0 && MyGuild::Exists()) {
        AskOnce<proto::GS_GUILD_USE_BULLET_POINT_ACK>(SendHandle::SendGS_GUILD_USE_BULLET_POINT_REQ, m_burst.points);
    }
    // The points stay in m_burst after sending, so the display doesn't jump back while the answer
    // is on its way.
    ShowBox();
}
// Until the last burst is answered, it isn't known how many bullets are left. If not, the screen that tells the player
// to wait comes back.
bool GUI_GuildGiftWindow::IsBurstAnswered() {
    bool isAnswered = false;
    // Uses AskOnce as a test: it calls the function only if no request is waiting for this answer,
    // and returning false means that nothing is sent.
    AskOnce<proto::GS_GUILD_USE_BULLET_POINT_ACK>([&] {
        isAnswered = true;
        return false;
    });
    return isAnswered;
}
// Takes the answer and the error alike: in both cases the local count ends and the model's numbers
// are shown.
void GUI_GuildGiftWindow::OnBurstAnswered(const proto::GS_GUILD_USE_BULLET_POINT_ACK*, const IPACKET_ERROR*) {
    ForgetBurst();
}
void GUI_GuildGiftWindow::OnConnection() {  // the server's answer to a burst may never come
    // During a burst the points are still to be sent by EndBurst, so they are kept. Otherwise a
    // burst left unanswered would go on being subtracted.
    if (!m_isFiring) ForgetBurst();
}
void GUI_GuildGiftWindow::ForgetBurst() {
    m_burst = {};
    ShowBox();
}

static const Named<GUI_GuildGiftWindow> s_named;

}  // namespace game
