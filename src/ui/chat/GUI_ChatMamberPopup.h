// Lists who is in a room of the chat. Any member may invite others, and the room's master may send members away.
//     Open<GUI_ChatMamberPopup>({.RoomID = room->RoomID()});
#pragma once
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct FoundUser;

class GUI_ChatMamberPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t RoomID = 0;
    };
    struct ItemData {
        std::int64_t userID = 0;  // 0: the row that invites another player
        std::string guildNick, name;
        std::uint64_t portrait = 0;
        int rank = 0;
        bool isMaster = false, canKick = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "listBlock";
        BoundGroup<PlayerTag> player{"m_listBlockType0"};
        Bound<Button> m_btnKick{"m_listBlockType0/m_btnKick"};
        Bound<SceneObject> add{"m_listBlockType1"};

    protected:
        void OnInitialized() override { NotifyOnClick(m_btnKick); }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblUserNum{"m_lblUserNum"};
    Bound<UISheet> m_sheetChatUserList{"m_sheetChatUserList"};

protected:
    void OnBuilt() override;

private:
    void AskForMembers();
    void ShowAll();
    void OnClick(const ItemData& row);
    void OnClickKick(const ItemData& member);
    void Invite(const FoundUser& user);
    PARAM m_param;
};

}  // namespace game
