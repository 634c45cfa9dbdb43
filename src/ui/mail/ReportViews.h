// Parts of the mail box that show reports of battles, of scouting, and of marches that didn't find their target.
#pragma once
#include <array>

#include "core/FieldCell.h"
#include "model/mail/BattleReport.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {

struct MailDetailObj;
struct MailObj;

struct BattleSideView {
    struct Losses {  // of one category of units
        Bound<ProgressBar> left{"left"};
        Bound<Label> count{"count"}, dead{"dead"};  // "lost/alive"; the dead, shown by btn_Tooltip
    };
    Bound<Sprite> spr_Icon{"spr_Icon"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Level{"lbl_Level"}, lbl_Pos{"btn_Pos/lbl_Pos"};
    Bound<Label> lbl_Power{"lbl_Power"}, lbl_HeroCnt{"lbl_HeroCnt"};
    BoundGroups<Losses> losses{"losses", 3};  // soldiers, vehicles, aircraft
    Bound<UIButtonEx> btn_Pos{"btn_Pos"}, btn_Tooltip{"btn_Tooltip"};
    Bound<SceneObject> go_Failedroot{"go_Failedroot"};  // why nothing is known of this side

    // AllWithDead: the losses are the dead units only, not all that fell.
    enum class Known { All, AllWithDead, Nobody };
    void Show(const BattleLeaderMailData& leader, const std::vector<BattleUserMailData>& members, Known known);
    void ShowDead(bool shown) const;
    bool ShowsDead() const;

private:
    bool m_isKnown = true;
};
struct BattleReportView {
    Bound<SceneObject> go_battleWinnerInfo{"go_battleWinnerInfo"}, go_battleLoserInfo{"go_battleLoserInfo"};
    BoundGroup<BattleSideView> attacker{"attacker"}, defender{"defender"};

    void Show(const MailObj& mail, const MailDetailObj& detail) const;
    void ToggleDead(bool ofAttacker) const;  // shows the dead of one side at a time
};

struct ReportTargetView {  // the target of a scout, or of a march that didn't find it
    Bound<Sprite> spr_TargetIcon{"spr_TargetIcon"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> lbl_TargetName{"lbl_TargetName"}, lbl_TargetLV{"lbl_TargetLV"}, lbl_TargetPos{"btn_Pos/lbl_TargetPos"};
    Bound<UIButtonEx> btn_Pos{"btn_Pos"};
    Bound<SceneObject> go_scoutTargetInfo{"go_scoutTargetInfo"};  // what the scout saw
    Bound<Label> lbl_BattlePower{"go_scoutTargetInfo/lbl_BattlePower"}, lbl_Heroes{"go_scoutTargetInfo/lbl_Heroes"};
    BoundList<Label> lbl_Units{"go_scoutTargetInfo/lbl_Units", 3};

    void ShowScout(const MailObj& mail, const MailDetailObj& detail) const;
    void ShowInvalid(const MailDetailObj& detail) const;
};

// The cell that the report gives for its target, or for one side of a battle; nothing if it gives none.
std::optional<FieldCell> PlaceOf(const MailObj& mail, const MailDetailObj& detail, bool ofAttacker);
std::string ScoutMessage(const MailObj& mail, const MailDetailObj& detail);  // also tells who scouted the player

}  // namespace game
