// Lists the players who help to defend a base, an outpost or a guild's building. Its owner can send them home; others
// can send squads there, or call them back.
//     OpenDefenseSupport(isle);
#pragma once
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/guild/SquadCounts.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_FIELD_TASK_CREATE_ACK;
struct GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK;
struct GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK;
}  // namespace proto

class GUI_GuildDefenseSupportPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID fieldObjectID;
    };
    struct ItemData {
        Ptr<const SquadOperationData> member;
        bool canReturn = false;  // the player can send these squads home
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kSquads, kReturn };  // what a tap on a row's button means
        PlayerTag player;
        SquadCounts counts;
        Bound<Button> btn_SquadInfo{"btn_SquadInfo"}, btn_SquadReturn{"btn_SquadReturn"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Label> lbl_Capacity{"lbl_Capacity"}, lbl_SheetEmpty{"lbl_SheetEmpty"};
    SquadCounts counts;
    Bound<UISheet> sheetSquad{"sheetSquad"};
    Bound<Button> btn_Support{"btn_Support"}, btn_SupportReturn{"btn_SupportReturn"};
    Bound<Label> lbl_SupportReturn{"btn_SupportReturn/lbl_SupportReturn"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void AskForMembers();
    void Begin();
    bool IsOwner() const;
    void ShowAll();
    void OnMembers(const proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK& answer);
    void OnReturning(const proto::GS_FIELD_TASK_CREATE_ACK* answer, const IPACKET_ERROR* error);
    void OnSentHome(const proto::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK* answer, const IPACKET_ERROR* error);
    void OnClickRow(ItemData& item, int button);
    void OnClickSupport();
    void OnClickReturn();
    void SendBack(const SquadOperationData& member);

    PARAM m_param;
    std::vector<Ptr<const SquadOperationData>> m_members;
    std::int32_t m_capacity = 0;  // squads that the place takes
};

// Opens the popup once the server has sent the place's details.
void OpenDefenseSupport(const ObjID& fieldObjectID);

}  // namespace game
