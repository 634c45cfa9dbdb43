/*
 * Shows packs of stickers in a chat window and sends the chosen sticker as a chat message made of
 * its keyword. The open pack is kept in s_group, which windows share, while the chosen sticker
 * belongs to this panel. Refresh is the centre: it settles which pack is open, draws the packs and
 * stickers, and lets ShowWay decide between sending, buying and a hint. Touching a pack goes
 * through ChoosePack, which also asks the server to delete the pack's new mark. Bind must come
 * first, because Toggle calls the mayOpen function stored there.
 */
#include "ui/chat/EmoticonPanel.h"

#include <algorithm>
#include <tuple>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/chat/ChatUIHelper.h"
#include "model/chat/Emoticons.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/player/NewMarkContainer.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Player.h"
#include "ui/controls/UILabel4Emoji.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/CustomizingSource.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

using Row = COMMON_EMOJI_INFO::tagTABLE;

// The listeners keep a pointer to this panel, so it must stay where it is for as long as the
// window can notify them.
void EmoticonPanel::Bind(GUIDisplay& window, Callable<bool()> mayOpen) {
    m_mayOpen = std::move(mayOpen);
    for (const auto* const button : {&btn_EmojiMenu, &btn_EmojiMenuClose})
        Listen(window, *button, [this] { Toggle(); });
    Listen(window, btn_SendEmoji, [this] { Send(); });
    Listen(window, btn_ObtainEmoticon, [this, &window] { TellWay(window); });
    ListenToRows<Pack>(window, sheet_EmojiMenues, eSheetEvent::ItemClicked,
                       [this](const Pack& pack) { ChoosePack(pack.group); });
    ListenToRows<Sticker>(window, sheet_Emojies, eSheetEvent::ItemClicked, [this](const Sticker& sticker) {
        m_sticker = sticker.row;
        ShowStickers();
    });
}

void EmoticonPanel::Toggle() {
    // The caller's condition is asked only for opening, so a player who may no longer write can
    // still close the panel.
    if (!IsOpen() && !m_mayOpen()) return;
    go_EmojiMenuRoot->setActive(!IsOpen());
    Refresh();  // the pack that was open last may no longer exist
    if (IsOpen()) ChoosePack(s_group);
}

static std::optional<ObjID> MarkOf(std::int32_t group) {
    for (const ObjID& mark : User::NewMarkContainer().GetCollection(EnumNewMark::Customizing)) {
        // A mark's KIND is compared with the pack's group number, not with the KIND of a sticker.
        if (mark.KIND() == static_cast<std::uint64_t>(group)) return mark;
    }
    return {};
}
static std::vector<const Row*> Packs() {  // each by its first sticker
    const auto& table = COMMON_EMOJI_INFO::Instance();
    std::vector<const Row*> packs;
    for (const std::int32_t group : table.GetAllEmojiGroup()) {
        const auto stickers = table.GetEmojiList(group);
        // Group 0 and groups without stickers are left out, so the first sticker can stand for its
        // pack in the code below.
        if (group != 0 && !stickers.empty()) packs.push_back(stickers[0]);
    }
    // KIND decides between packs with the same SortOrder, which keeps their order the same from
    // one redraw to the next.
    std::ranges::sort(packs, {}, [](const Row* first) { return std::tuple(first->SortOrder, first->KIND); });
    return packs;
}

void EmoticonPanel::Refresh() {
    const auto packs = Packs();
    // Comes before the test for an open panel, because this mark sits on the menu button and must
    // be right while the panel is closed. Marks of other customizings don't count, since only
    // listed packs are looked up.
    Show(go_EmojiNew, std::ranges::any_of(packs, [](const Row* first) { return MarkOf(first->Group).has_value(); }));
    if (!IsOpen()) return;
    const bool isThere = std::ranges::any_of(packs, [](const Row* first) { return first->Group == s_group; });
    // If the remembered pack is gone, the first one in sort order takes its place; without packs
    // the old number stays.
    if (!isThere && !packs.empty()) s_group = packs[0]->Group;
    std::vector<Pack> rows;
    for (const Row* const first : packs) {
        rows.push_back({first->Group, first->SpriteKey, MarkOf(first->Group).has_value(), first->Group == s_group});
    }
    sheet_EmojiMenues->ShowItems<PackBlock>(std::move(rows), &Pack::group);
    ShowStickers();
    ShowWay();
}
void EmoticonPanel::PackBlock::OnUpdatedBlock(const Pack& pack) {
    Util::SpriteTo(spr_Icon, pack.icon);
    go_Newmark->setActive(pack.isNew);
    go_Selected->setActive(pack.isChosen);
}

void EmoticonPanel::ChoosePack(std::int32_t group) {
    s_group = group;
    // This only asks for the deletion; the window calls Refresh again when the marks have changed.
    if (const auto mark = MarkOf(group)) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(*mark);
    Refresh();
    TellOfOtherServer();
}

void EmoticonPanel::ShowStickers() {
    constexpr std::size_t kMost = 8;
    const auto stickers = COMMON_EMOJI_INFO::Instance().GetEmojiList(s_group);
    // A sticker of another pack can't stay chosen, or Send would send something that isn't on
    // view. An empty pack leaves null, which Send tests for.
    if (!m_sticker || m_sticker->Group != s_group) m_sticker = stickers.empty() ? nullptr : stickers[0];
    std::vector<Sticker> rows;
    for (const Row* const row : stickers) {
        // Of ten stickers the first eight get a row and the last two are left out.
        if (rows.size() < kMost) rows.push_back({row, row == m_sticker});
    }
    sheet_Emojies->ShowItems<StickerBlock>(std::move(rows), &Sticker::row);
}
void EmoticonPanel::StickerBlock::OnUpdatedBlock(const Sticker& sticker) {
    SetEmoticonSprite(spr_Emoticon, sticker.row->Keyword);
    go_Selected->setActive(sticker.isChosen);
}

// How to get the pack

// The server's list of the player's packs decides as soon as it isn't empty.
static bool IsOwned(std::int32_t group) {
    // Numbers below 1 stand for no pack that has to be obtained, so they count as owned.
    if (group < 1) return true;
    const auto packs = User::CustomizingContainer().FindCustomizings(EnumCustomizingType::Emoticon);
    return packs.empty() ? Util::OwnEmoticon(group)
                         : std::ranges::any_of(packs, [&](const auto& pack) { return pack->Kind() == group; });
}
static const COMMON_CUSTOMIZING_INFO::tagTABLE* SourceOf(std::int32_t group) {
    return COMMON_CUSTOMIZING_INFO::Instance().GetTABLE(group);
}
static bool LeadsAway(const COMMON_CUSTOMIZING_INFO::tagTABLE* source) {  // from the chat to another window
    using enum EnumCustomizingLink;
    if (!source) return false;
    const EnumCustomizingLink link = source->Link;
    // Depends on the order of the enum: links from Emoticon_Buy up to Emoticon_HeroAwaken are
    // dealt with inside the chat. A new link placed between them would be treated the same way.
    return link != None && link != Skin_GlobalPVP && (link < Emoticon_Buy || link > Emoticon_HeroAwaken);
}
void EmoticonPanel::TellOfOtherServer() const {
    // On another server ShowWay doesn't offer the way to another window, and this toast tells the
    // player why.
    if (!RuntimeData::IsInAwayServer() || IsOwned(s_group) || !LeadsAway(SourceOf(s_group))) return;
    ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
}
void EmoticonPanel::ShowWay() {
    using enum EnumCustomizingLink;
    const auto* const source = SourceOf(s_group);
    const EnumCustomizingLink link = source ? source->Link : None;
    const bool isOfPass = link == Emoticon_SeasonPass;
    // LinkValue1 is read only for two links that can't occur without a source, so the null source
    // is never touched.
    const auto package =
        link == Emoticon_Buy || isOfPass ? PaymentManager::PackageShop().GetbyKind(source->LinkValue1) : nullptr;
    // Beyond IsOwned, a pack whose source has no link is free to use, and a bought package counts
    // at once, even if the list of packs doesn't have it yet.
    const bool isOwned = IsOwned(s_group) || (source && link == None) || (package && package->bBuyItem);
    const bool isTold = link == Emoticon_HeroOwn || link == Emoticon_HeroAwaken || (isOfPass && package);
    Show(btn_SendEmoji, isOwned);
    // At most one of the three buttons shows. A pack with Emoticon_Buy that isn't owned and has no
    // package in the shop gets none of them.
    Show(btn_BuyEmoticon, !isOwned && package && !isOfPass);
    btn_BuyEmoticon->asksEachTime = true;
    if (package) btn_BuyEmoticon->Show(*package, true);
    Show(btn_ObtainEmoticon, !isOwned && (isTold || (LeadsAway(source) && !RuntimeData::IsInAwayServer())));
    Util::TextTo(lbl_ObtainEmoticon, isOfPass ? "SHOP_EMOTICON_PASS_PURCHASE" : "COMMON_UI_CUSTOMIZING_HOW_TO_GET");
}
static std::string HeroName(std::int64_t kind) {
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(kind);
    return hero ? Util::Text(hero->Name) : "";
}
void EmoticonPanel::TellWay(GUIDisplay& chat) const {
    // Needs a pack with a source row; ShowWay shows the button for no other.
    const auto& source = *SourceOf(s_group);
    const std::string hero = HeroName(source.LinkValue1);
    switch (source.Link) {
        case EnumCustomizingLink::Emoticon_SeasonPass:
            return;
        case EnumCustomizingLink::Emoticon_HeroOwn:
            return void(ToastMessage::Show(Util::TextFormat("COMMON_UI_EMOTICON_HOW_TO_GET_DESC_01", hero)));
        case EnumCustomizingLink::Emoticon_HeroAwaken:
            return void(
                ToastMessage::Show(Util::TextFormat("COMMON_UI_EMOTICON_HOW_TO_GET_DESC_02", hero, source.LinkValue2)));
        default:
            // The callback runs only if there is a window to open. It clears the old windows and
            // the history first and opens last, since the new window would otherwise be closed
            // with the rest.
            GotoCustomizingSource(source, [&chat](const OpenSource& open) {
                GUIScene::Instance()->CloseAllWindowExceptMainScreenWindows();
                HistoryManager::Instance().ClearUIStack();
                chat.Close();
                open();
            });
    }
}

void EmoticonPanel::Send() {
    if (!m_sticker || !Util::CanSendEmoji(m_sticker->Keyword)) return;
    // The keyword travels as ordinary text, so it has to be marked as allowed; GUI_ChatPopup
    // refuses emoticons in typed lines.
    ChatUIHelper::Instance().SendChat(m_sticker->Keyword, ChatUIHelper::Emoticons::Allowed);
}

}  // namespace game
