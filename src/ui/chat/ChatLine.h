// One line of the chat: a player's words in a balloon that grows with them, or a notice.
//     sheetChat->ShowItems<ChatLineBlock>(std::move(lines), &ChatLine::chat);
#pragma once
#include "core/Ptr.h"
#include "engine/Animator.h"
#include "model/chat/ChatObj.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/controls/UILabel4Emoji.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {

struct ChatLine {
    // The label only measures the text; it shows nothing.
    ChatLine(const Ptr<ChatObj>& written, UILabel4Emoji& measure);
    bool operator==(const ChatLine&) const = default;

    Ptr<const ChatObj> chat;
    std::string text;  // the words, or their translation
    std::string time;  // "5 minutes ago"
    int height = 0;
};

class ChatLineBlock final : public UISheetBlock<ChatLine> {
public:
    enum Touch { Sender = 1, Translation };  // buttons within a line; a touch notifies the window with this number
    static int LengthOf(const ChatLine& line) { return line.height; }

    struct Balloon {
        Bound<Sprite> sprFace{"sprFace"}, sprEmoticon{"sprEmoticon"}, sprTalkBox{"sprTalkBox"};
        Bound<CustomPortrait> port{"port"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<Label> lblLevel{"lblLevel"}, lblName{"lblName"}, lblChatTime{"lblChatTime"}, lblChannel{"lblChannel"};
        Bound<UILabel4Emoji> lblTalk{"lblTalk"};
        Bound<Widget> wgt_Size{"wgt_Size"};
        Bound<Button> btnInfo{"btnInfo"}, btnTranslation{"btnTranslation"};
    };
    struct Notice {
        Bound<Label> lblChatNotice{"lblChatNotice"}, lblSystemChatTime{"lblSystemChatTime"}, lblChatDesc{"lblChatDesc"};
    };
    // Only one of these is shown.
    BoundGroup<Balloon> own{"sheetblock_Me"}, other{"sheetblock_Other"};
    BoundGroup<Notice> notice{"sheetblock_Notice"}, celebration{"sheetblock_Celebrate"};
    BoundGroup<Notice> ofGuild{"sheetblock_Notice_Guild"}, raid{"sheetblock_GuildRaid"};
    Bound<Animator> fx_dm{"fx_dm"};  // marks the newest line

    Setting<Color> color_TalkBox_SystemChat{"color_TalkBox_SystemChat"};
    Setting<Color> color_TalkBox_UserChat{"color_TalkBox_UserChat"};
    Setting<Color> color_TalkBox_GuildMaster{"color_TalkBox_GuildMaster"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const ChatLine& line) override;

private:
    void Show(const Balloon& balloon, const ChatLine& line) const;
    void ShowTalkBox(Sprite& box, const ChatObj& chat) const;
};

// Opens what the line tells of: a place, a report, a hero, a march. False: the line leads nowhere.
bool FollowChat(const ChatObj& chat);

}  // namespace game
