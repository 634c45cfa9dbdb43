// Shows a rally of the guild while it gathers: its target, the time left, and the members who have come or are on their
// way. The leader starts the rally, sends members home and sets the order in which they fight; others join it, or take
// their squads back. Closes once the rally has left or was given up.
//     Open<GUI_GuildJointAttackInfoWindow>({rally->MyObjID});
#pragma once
#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/guild/SquadCounts.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct DATA_BASE_INFO_FIELDTASK;
struct FieldTaskDetailData;
struct FieldTaskObj;
namespace proto {
struct GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK;
struct GS_FIELD_TASK_RALLY_INFO_ACK;
struct GS_FIELD_TASK_RALLY_START_ACK;
struct GS_FIELD_TASK_RALLY_START_NFY;
struct INFO_FIELD_TASK_DETAIL;
}  // namespace proto

class GUI_GuildJointAttackInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        ObjID fieldTaskID;  // march of the rally's leader
    };
    struct ItemData {
        Ptr<const FieldTaskDetailData> member;
        int order = 0, last = 0;  // order: the member's turn to fight, from 1
        bool isMine = false;      // the player's own squads
        bool isLed = false;       // the player leads the rally
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        enum { kTakeBack, kSendHome, kEarlier, kLater };  // what a tap on a row's button means
        PlayerTag player;
        SquadCounts counts;
        Bound<Label> lblLevelUI{"lblLevelUI"}, lbl_BattlePower{"lbl_BattlePower"};
        Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};
        Bound<Label> lbl_CombatOrder{"lbl_CombatOrder"}, lbl_Status{"lbl_Status"};
        Bound<Button> btn_JoinBreakMyTroop{"btn_JoinBreakMyTroop"}, btn_JoinBreakOtherTroop{"btn_JoinBreakOtherTroop"};
        Bound<Button> btn_Earlier{"btn_Earlier"}, btn_Later{"btn_Later"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };

    // The target
    Bound<Label> lbl_EnemyName{"lbl_EnemyName"}, lblLevelUI_Enemy{"lblLevelUI_Enemy"};
    Bound<Label> lbl_EnemyPosition{"lbl_EnemyPosition"};
    Bound<Sprite> sprLevelUIBG_Enemy{"sprLevelUIBG_Enemy"};
    Bound<Sprite> spritePortrait_Building{"spritePortrait_Building"}, spritePortrait_Person{"spritePortrait_Person"};
    Bound<Button> btn_EnemyPosition{"btn_EnemyPosition"};

    // The rally. Some monsters limit how many may come.
    Bound<SceneObject> go_BattleInfo{"go_BattleInfo"}, go_MonsterBattleInfo{"go_MonsterBattleInfo"};
    Bound<Label> lbl_SquadCount{"go_BattleInfo/lbl_SquadCount"}, lbl_BattlePower{"go_BattleInfo/lbl_BattlePower"};
    Bound<Label> lbl_MonsterUserCount{"go_MonsterBattleInfo/lbl_MonsterUserCount"};
    Bound<Label> lbl_MonsterSquadCount{"go_MonsterBattleInfo/lbl_MonsterSquadCount"};
    Bound<Label> lbl_MonsterBattlePower{"go_MonsterBattleInfo/lbl_MonsterBattlePower"};
    SquadCounts counts;
    Countdown timer{"lbl_TimeTaskValue", "progress_TimedTask"};
    Bound<UISheet> sheetSquad{"sheetSquad"};

    // Buttons
    Bound<SceneObject> goBtnLeader{"goBtnLeader"}, goBtnMember{"goBtnMember"};
    Bound<Button> btn_JointStart{"goBtnLeader/btn_JointStart"}, btn_JointBreak{"goBtnLeader/btn_JointBreak"};
    Bound<Button> btn_Join{"goBtnMember/btn_Join"};
    Bound<SceneObject> goMemberMoving{"goBtnMember/goMemberMoving"}, goMemberJoined{"goBtnMember/goMemberJoined"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    Ptr<const FieldTaskObj> Rally() const;  // null once the rally no longer gathers
    bool IsLeader() const;

    void ShowAll();
    void ShowTarget(const FieldTaskObj& rally);
    void ShowStrength(const FieldTaskObj& rally);
    void ShowMembers();
    void PassTime();

    void AskForMembers();
    void OnMembers(const proto::GS_FIELD_TASK_RALLY_INFO_ACK& answer);
    void OnReordered(const proto::GS_FIELD_TASK_CHANGE_COMBAT_ORDER_ACK& answer);
    void SetMembers(const proto::List<proto::INFO_FIELD_TASK_DETAIL>& members);
    void OnMarches(const DATA_BASE_INFO_FIELDTASK& changed);

    void OnClickStart();
    void Start();
    void OnStarted(const proto::GS_FIELD_TASK_RALLY_START_ACK& answer);
    void OnToldOfStart(const proto::GS_FIELD_TASK_RALLY_START_NFY& notice);
    void OnClickDisband();
    void TakeBack(ObjID march);
    void SendHome(ObjID march);
    void OnClickMember(ItemData& item);
    void OnClickMemberButton(ItemData& item, int button);
    void OnClickJoin();
    void Join();
    void OnClickTarget();

    PARAM m_param;
    std::vector<Ptr<const FieldTaskDetailData>> m_members;  // in the order in which they fight
    std::string m_enemyName;                                // of a player's base or outpost
    bool m_canStartAlone = false;
};

}  // namespace game
