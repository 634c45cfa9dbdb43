/*
 * Measures chat messages and shows them in a block that can be filled again and again. The
 * ChatLine constructor settles a message's text, time and height once. OnUpdatedBlock then shows
 * the part whose object is named like the chat's block ID and hides the others; balloons are
 * filled by Show and ShowTalkBox. Measuring and showing share kWidest and kSticker, so a change to
 * either affects the reserved height and the drawn balloon together.
 */
#include "ui/chat/ChatLine.h"

#include <cmath>

#include "data/shown/CategoryNames.h"
#include "data/shown/EmojiProvider.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CUSTOMIZING_INFO.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "ui/controls/Controls.h"

namespace game {

static constexpr int kSticker = 120, kNarrowest = 30, kWidest = 430;  // sizes of what stands in a balloon

// Height of what lies around the text.
static int FrameHeight(const ChatObj& chat, bool isSticker) {
    const std::string_view look = chat.SheetGetBlockID();
    // Stickers come first, so their frame applies whatever the block ID is. Another user's sticker
    // gets 120 + 60 = 180 in all.
    if (isSticker) return chat.IsMyChatting() ? 50 : 60;
    if (look == "sheetblock_Notice") return 30;
    if (look == "sheetblock_Celebrate") return 60;
    return chat.IsMyChatting() ? 65 : 80;
}
ChatLine::ChatLine(const Ptr<ChatObj>& written, UILabel4Emoji& measure)
    : chat(written),
      text(written->IsMyChatting() ? written->Message() : written->ShownText()),
      time(Util::RealTimeSpanToStringRoughly(written->SendTime * 1000)) {
    const bool isSticker = EmojiProvider::Instance().FindEmoticon(text) != nullptr;
    // measure stands in for the balloon's label, so it has to lay out text in the same way.
    // Rounding up keeps the cast below from cutting: a text 41.2 high counts as 42, which makes 42
    // + 65 = 107 for the user's own balloon.
    const float words = isSticker ? kSticker : std::ceil(SetEmojiLabel(&measure, text, kWidest).size.y);
    height = static_cast<int>(words) + FrameHeight(*chat, isSticker);
}

void ChatLineBlock::OnInitialized() {
    for (const auto* const side : {&own, &other}) {
        NotifyOnClick((*side)->btnInfo, Sender);
        NotifyOnClick((*side)->btnTranslation, Translation);
    }
}

void ChatLineBlock::OnUpdatedBlock(const ChatLine& line) {
    const ChatObj& chat = *line.chat;
    const std::string_view look = chat.SheetGetBlockID();
    for (const auto* const side : {&own, &other}) {
        const bool isIt = side->object().name == look;
        // Set either way on each update, because the line before may have used the other side.
        side->object().setActive(isIt);
        if (isIt) Show(**side, line);
    }
    for (const auto* const kind : {&notice, &celebration, &ofGuild, &raid}) {
        const bool isIt = kind->object().name == look;
        kind->object().setActive(isIt);
        if (!isIt) continue;
        (*kind)->lblChatNotice->text = Util::Text(line.text);
        (*kind)->lblSystemChatTime->text = line.time;
        (*kind)->lblChatDesc->text = kind == &raid ? chat.Link() : "";
    }
    if (ChangedItem()) fx_dm->object().setActive(false);
}

void ChatLineBlock::Show(const Balloon& balloon, const ChatLine& line) const {
    const ChatObj& chat = *line.chat;
    const bool isMine = chat.IsMyChatting(), isGlobal = chat.SystemType == eChatSystemType::CHATTYPE_GLOBAL;
    Util::SetPortraitRound(balloon.sprFace, balloon.port, chat.SenderPortraitIndex);
    // The user's own rank is looked up at this moment, while another sender's comes with the
    // message.
    Util::SetCommanderRankUI(balloon.wrapper_Rank, isMine ? User::UserBaseData().Rank : chat.SenderUserRank);
    game::Show(balloon.lblLevel, !isMine && chat.SenderUserID != 0 && chat.SenderUserLevel > 0);
    balloon.lblLevel->text = std::to_string(chat.SenderUserLevel);
    game::Show(balloon.lblName, !isMine);
    balloon.lblName->text = Util::ChatRoleTitle(chat.SenderUserRoleKind, true) +
                            Util::MakeNameTagText("", chat.SenderGuildNickName, chat.SenderUserName);
    game::Show(balloon.lblChannel, isGlobal);
    balloon.lblChannel->text = std::to_string(chat.ServerID);
    balloon.lblChatTime->text = line.time;
    game::Show(balloon.btnTranslation, !isMine && chat.IsUserChatting());

    const bool isSticker = SetEmoticonSprite(balloon.sprEmoticon, line.text).hasPicture;
    balloon.lblTalk->userTypingText = chat.IsUserChatting();
    const Vec2 words = SetEmojiLabel(balloon.lblTalk, line.text, kWidest).size;
    // Short texts get a wider balloon: a width of 12 becomes 30, while 200 stays 200. A sticker
    // ignores the text's size.
    balloon.wgt_Size->width = isSticker ? kSticker : std::max(kNarrowest, static_cast<int>(words.x));
    balloon.wgt_Size->height = isSticker ? kSticker : static_cast<int>(words.y);
    Util::LabelColorTo(balloon.lblTalk, chat.UseSystemLabelColor() ? FONT_COLOR::WHITE_1 : FONT_COLOR::TOOLTIP_GRAY_1);
    ShowTalkBox(*balloon.sprTalkBox, chat);
    // Comes last, when wgt_Size has its new size and the box its picture.
    balloon.sprTalkBox->updateAnchors();
}

void ChatLineBlock::ShowTalkBox(Sprite& box, const ChatObj& chat) const {
    using Skins = COMMON_CUSTOMIZING_INFO;
    const auto* const skin = Skins::Instance().GetTABLE(chat.SkinTalkBox);
    // A skin counts only for user chat and only if its row is a talk box skin; otherwise the
    // default skin is used with one of the three colours below.
    if (chat.IsUserChatting() && skin && skin->CustomizingType == EnumCustomizingType::TalkBoxSkin) {
        Util::SpriteTo(&box, skin->SpritePortraitKey);
        // Replaces the colour that an earlier line may have left on this box.
        box.color = Color();
        return;
    }
    const auto* const usual = Skins::Instance().GetTABLE(Skins::DEFAULT_TALKBOX_SKIN_KIND);
    Util::SpriteTo(&box, usual ? usual->SpritePortraitKey : "SPR_CUSTOMIZING_ICON_4000");
    // Exists() goes first, so BaseInfo() is read only when there is a guild.
    const bool isMaster = MyGuild::Exists() && chat.SenderUserID == MyGuild::BaseInfo().MasterID.Value1();
    // System chat is tested first, so its colour wins even if the sender is the guild's master.
    box.color = !chat.IsUserChatting() ? color_TalkBox_SystemChat
                : isMaster             ? color_TalkBox_GuildMaster
                                       : color_TalkBox_UserChat;
}

}  // namespace game
