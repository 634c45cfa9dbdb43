// The commanders of the player's account on all servers. The player goes on with another commander, deletes one, or
// begins a new one on the server for newcomers.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_SERVER_NEWBIE_ID_NFY;
struct GS_USER_DELETE_DEL_ACK;
struct GS_USER_SECONDARY_LIST_ACK;
}  // namespace proto

class GUI_ChangeCommanderPopup final : public PopupDisplay {
public:
    struct ItemData {
        std::uint64_t userID = 0;  // 0: the row that creates a commander
        std::string name;
        int server = 0;  // for a new commander, the server for newcomers
        std::uint64_t portrait = 0;
        int castleLevel = 0, castleSubLevel = 0;
        std::int64_t logoutTime = 0;  // seconds since 1970
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<SceneObject> goEmpty{"goEmpty"}, goInfo{"goInfo"};
        Bound<Label> lblEmptyText{"goEmpty/lblEmptyText"};
        Bound<Sprite> sprFace{"goInfo/sprFace"};
        Bound<CustomPortrait> customPortrait{"goInfo/customPortrait"};
        Bound<Label> lblName{"goInfo/lblName"}, lblInfo{"goInfo/lblInfo"}, lblSever{"goInfo/lblSever"},
            lblTime{"goInfo/lblTime"};
        Bound<UIButtonEx> btnDeleteReservation{"btnDeleteReservation"};

    protected:
        void OnInitialized() override { NotifyOnClick(btnDeleteReservation); }
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Sprite> m_sprImage{"m_sprImage"};
    Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
    Bound<Label> m_lblName{"m_lblName"}, m_lblInfo{"m_lblInfo"}, m_lblServer{"m_lblServer"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<UIButtonEx> m_btn_Close{"m_btn_Close"};
    Bound<UISheet> m_sheetAccount{"m_sheetAccount"};

protected:
    void OnBuilt() override;

private:
    void AskForCommanders();
    void ShowAll();
    void ShowList();
    void OnListed(const proto::GS_USER_SECONDARY_LIST_ACK&) { ShowAll(); }
    void OnDeleted(const proto::GS_USER_DELETE_DEL_ACK&) { ShowAll(); }
    void OnNewcomers(const proto::GS_SERVER_NEWBIE_ID_NFY&) { ShowList(); }
    void OnClick(const ItemData& row);
    void OnClickDelete(const ItemData& row);
    void AskToCreate();
    void Delete(std::uint64_t userID);
};

}  // namespace game
