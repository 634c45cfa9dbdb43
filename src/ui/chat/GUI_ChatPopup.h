// The chat window: its channels, the player's rooms, and a line to write in.
//     Open<GUI_ChatPopup>();                             // the last channel or room
//     Open<GUI_ChatPopup>({.roomID = room->RoomID()});
// ChatUIHelper keeps the current channel or room, and the window shows that one.
#pragma once
#include <map>

#include "ui/chat/ChatLine.h"
#include "ui/chat/EmoticonPanel.h"
#include "ui/chat/VoiceChat.h"
#include "ui/controls/Controls.h"
#include "ui/system/WindowDisplay.h"

namespace game {

enum class ChatTab;
struct IPACKET_ERROR;
struct UI_CHATPOPUP_PLAYER_KICKED;
struct UI_CHATROOM_CREATED;
struct UI_CHATROOM_INFO_GET;
namespace proto {
struct GS_CHATROOM_INVITE_ACK;
struct GS_CHATROOM_TITLE_SET_ACK;
}  // namespace proto

class GUI_ChatPopup final : public WindowDisplay {
public:
    struct PARAM {
        std::int64_t roomID = 0;    // room to show; 0: the current one
        std::string newRoomWith{};  // player to write to for the first time: the message makes the room
    };
    struct TabData {
        EnumChatTabType page{};
        std::string_view icon;
        bool isChosen = false, isNew = false;
        bool operator==(const TabData&) const = default;
    };
    class TabBlock : public UISheetBlock<TabData> {
    public:
        Bound<Sprite> spr_Icon{"spr_Icon"};
        Bound<SceneObject> now_Pick{"now_Pick"}, go_New{"go_New"};

    protected:
        void OnUpdatedBlock(const TabData& tab) override;
    };
    struct RoomData {
        std::int64_t id = 0;
        std::string name;
        int newChats = 0, members = 0;  // members: 0 in a room for two
        bool isShown = false, isPinned = false;
        bool operator==(const RoomData&) const = default;
    };
    class RoomBlock : public UISheetBlock<RoomData> {
    public:
        Bound<Button> btn_Pinned{"btn_Pinned"};
        Bound<SceneObject> go_Pinned{"btn_Pinned/go_Pinned"}, go_NewChat{"go_NewChat"};
        Bound<Label> lbl_RoomName{"lbl_RoomName"}, lbl_MemberCount{"lbl_MemberCount"};
        Bound<Label> lbl_NewChat{"go_NewChat/lbl_NewChat"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Pinned); }
        void OnUpdatedBlock(const RoomData& room) override;
    };
    struct Shortcut {  // button for one of the first rooms
        Bound<UIButtonEx> btn{"btn"};
        Bound<Label> lblTitle{"btn/lblTitle"}, lblNew{"goNew/lblNew"};
        Bound<SceneObject> goNew{"goNew"}, goSelect{"goSelect"};
    };
    struct TitleBar {
        Bound<Label> lblTitle{"lblTitle"};
        Bound<UIButtonEx> btnSearch{"btnSearch"}, btnRename{"btnRename"}, btnExit{"btnExit"};
    };
    static constexpr int kShortcuts = 5;

    Bound<UIButtonEx> btnPopupClose{"btnPopupClose"}, btn_ToDown{"btn_ToDown"};
    Bound<UISheet> sheetBtnChatTypeTabs{"sheetBtnChatTypeTabs"}, sheetChatWindow{"sheetChatWindow"};
    Bound<UILabel4Emoji> lblCalcLabel{"lblCalcLabel"};
    BoundGroup<TitleBar> chatTitleBar{"chatTitleBar"};
    Bound<Label> lblChatTitleBarUTCTime{"lblChatTitleBarUTCTime"};

    Bound<SceneObject> goGroupChatRoom{"goGroupChatRoom"}, goNewMark{"goNewMark"};
    BoundGroups<Shortcut> PinnedRoom{"goGroupChatRoom/_PinnedRoom", kShortcuts};
    Bound<UIButtonEx> btn_ChatRoomPopup{"goGroupChatRoom/btn_ChatRoomPopup"};
    Bound<SceneObject> go_ChatRoomPopup{"go_ChatRoomPopup"};
    Bound<UIButtonEx> btn_ChatRoomPopupClose{"go_ChatRoomPopup/btn_ChatRoomPopupClose"};
    Bound<UISheet> sheetRoomList{"go_ChatRoomPopup/sheetRoomList"};

    Bound<SceneObject> goChatJoinGuild{"goChatJoinGuild"};
    Bound<UIButtonEx> btnGotoGuildCreate{"goChatJoinGuild/btnGotoGuildCreate"};
    Bound<UIButtonEx> btnGotoGuildJoin{"goChatJoinGuild/btnGotoGuildJoin"};
    Bound<Label> lblGuildCreateValue{"goChatJoinGuild/btnGotoGuildCreate/lblGuildCreateValue"};
    Bound<Sprite> sprGuildCreateIcon{"goChatJoinGuild/btnGotoGuildCreate/sprGuildCreateIcon"};
    Bound<Label> lblGuildRemainTime{"goChatJoinGuild/lblGuildRemainTime"};

    Bound<Label> lbl_Notice{"lbl_Notice"}, lbl_NoNotice{"lbl_NoNotice"};
    Bound<UIButtonEx> btnGotoNotice{"btnGotoNotice"};

    Bound<SceneObject> goInputChatMessage{"goInputChatMessage"}, goBlockChatMessage{"goBlockChatMessage"};
    Bound<Input> inputChatMessage{"goInputChatMessage/inputChatMessage"};
    Bound<Label> lblBlockChatMessage{"goBlockChatMessage/lblBlockChatMessage"};
    EmoticonPanel emoticons;
    VoiceChat voice;

    // The chat may open over any window, and Escape closes the chat first.
    int DisplayLayerID() const override { return MainGUIManager::OverWindow; }
    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    void OnLoop() override;
    bool OnKeyDown(Key key) override;

private:
    void OnLogin();
    void AskForMissed();
    void Begin();
    void ShowAll();
    void ShowTabs();
    void ShowRooms();
    void ShowTitle();
    void ShowLines();
    void ShowInput();
    void ShowClocks();
    void BeginNotices();
    void OnVoiceLost() { voice.OnLost(); }
    void OnSpeech(const UI_VOICECHAT_SPEECH_DETECTED& speech) { voice.OnSpeech(speech); }
    Routine ShowNotices();
    void ToNewest();
    void OnOwnLine();
    void OnLines();
    template <class Answer>
    void OnAnswered(const Answer* answer, const IPACKET_ERROR* error) {
        if (error || (answer && answer->ErrorCode() != 0)) m_sent = {};  // the line was refused
    }

    void FindRoom();
    void OpenRoom(std::int64_t roomID);
    void OnRoomInfo(const UI_CHATROOM_INFO_GET& room);
    void OnRoomCreated(const UI_CHATROOM_CREATED& room);
    void OnKicked(const UI_CHATPOPUP_PLAYER_KICKED& room);
    void OnInvitedMe();
    void OnInvited(const proto::GS_CHATROOM_INVITE_ACK* answer, const IPACKET_ERROR* error);

    void OnClickTab(const TabData& tab);
    void OnClickRoom(const RoomData& room) { OnClickShortcut(room.id); }
    void OnClickPin(const RoomData& room);
    void OnClickShortcut(std::int64_t roomID);
    void OnClickRoomList();
    void OnClickMembers();
    void OnClickRename();
    void OnRenamed(const proto::GS_CHATROOM_TITLE_SET_ACK& answer);
    void OnClickLeave();
    void Leave(std::int64_t roomID);
    void OnClickCreateGuild();
    void OnClickJoinGuild();
    void LeaveFor(std::string_view window) const;
    void ToGoldShop();
    void OnClickNotice();

    void OnClickLine(const ChatLine& line);
    void OnClickInLine(const ChatLine& line, int touch);
    static void Translate(const ChatObj& chat);
    void Copy(const ChatObj& chat);
    void OnDragged();
    void AskForOlder();
    void OnToNewest();
    void OnSubmit();

    PARAM m_param;
    RoutineHandle m_notices;
    struct Line {
        std::string text;
        std::int64_t after = 0;  // the newest line when the player wrote this one
    };
    Line m_sent;                          // what the player wrote last, until the server sends it back
    Line m_returned;                      // what stands in the input again, since the server's answer was lost
    std::uint64_t m_noticeID = 0;         // the notice on screen
    std::map<ChatTab, double> m_nextAsk;  // when a tab may next ask for older messages
};

}  // namespace game
