// Shows what there is to gather at a place of the field map, who gathers there, and how quickly. From here the player
// sends squads, attacks those who hold the place, or calls his own squads home.
//     GUI_ResourceFieldinfoPopup::OpenFor(resourceOrGuildBuilding);
#pragma once
#include "core/Ptr.h"
#include "model/field/FieldPoint.h"
#include "model/field/FieldTaskContainer.h"
#include "ui/controls/Controls.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_FIELD_OBJECT;
struct DATA_BASE_INFO_FIELDTASK;
namespace proto {
struct GS_FIELD_OBJECT_DATA_ACK;
}

class GUI_ResourceFieldinfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID place;
    };
    static void OpenFor(const ObjID& place);  // once the place's details have arrived; ignores other objects

    enum class Held { Free, ByMonster, ByEnemy, ByAlly, ByMe };
    struct Gatherer {
        FieldTaskContainer::Task march;
        FieldPoint player;
    };
    class Block : public UISheetBlock<Gatherer> {
    public:
        PlayerTag player;
        Bound<Label> lblLevelUI{"lblLevelUI"}, lbl_number{"lbl_number"}, lbl_time{"lbl_time"};
        Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};
        Bound<Label> lbl_CollectTitle{"lbl_CollectTitle"}, lbl_CollectAmount{"lbl_CollectAmount"};
        Bound<Label> lbl_CollectSpeedTitle{"lbl_CollectSpeedTitle"}, lbl_CollectSpeed{"lbl_CollectSpeed"};
        Bound<ProgressBar> progress_time{"progress_time"};
        Bound<Button> btn_TroopInfo{"btn_TroopInfo"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_TroopInfo); }
        void OnUpdatedBlock(const Gatherer& gatherer) override;
    };

    Bound<Label> lbl_resourceName{"lbl_resourceName"}, lblLevelUI{"lblLevelUI"};
    Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"}, spr_LeftResourceIcon{"spr_LeftResourceIcon"};
    Bound<Label> lbl_LeftExplain{"lbl_LeftExplain"}, lbl_LeftAmountState{"lbl_LeftAmountState"};
    Bound<Label> lbl_UserCount{"lbl_UserCount"}, lbl_AssetCount{"lbl_AssetCount"}, lbl_TimeLeft{"lbl_TimeLeft"};
    Bound<SceneObject> goGroupState{"goGroupState"};
    Bound<UISheet> sheetUser{"sheetUser"};
    Bound<Button> btn_attack{"btn_attack"}, btn_collect{"btn_collect"}, btn_comebackhome{"btn_comebackhome"};
    Bound<Button> btn_help{"btn_help"}, btn_amountToolTip{"btn_amountToolTip"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    struct Place {
        std::string name = {};
        ObjID resource = {};
        std::int64_t level = 0, mostUsers = 0, mostAmount = 0, amount = 0, whole = 0;
        Held held = Held::Free;
        bool IsGold() const;
    };
    void Begin();
    void FindGatherers();
    Place Look() const;
    void ShowAll();
    void PassTime();
    void Renew();
    void OnObjects(const DATA_BASE_INFO_FIELD_OBJECT& changed);
    void OnMarches(const DATA_BASE_INFO_FIELDTASK& changed);
    void OnPlayers(const proto::GS_FIELD_OBJECT_DATA_ACK& answer);
    void OnClickAttack();
    void Depart();
    void OnClickHome();
    void OnClickAmount();
    void OnClickTroops(Gatherer& gatherer);

    PARAM m_param;
    FieldTaskContainer::Tasks m_gatherers;  // marches of the guild first, then of others, the player's own last
    FieldTaskContainer::Task m_mine;
    bool m_hasAlly = false;
    HashMap<ObjID, FieldPoint> m_players;  // gatherers by player id, if the server was asked about them
};

}  // namespace game
