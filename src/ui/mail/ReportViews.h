// What a mail tells of a battle, of a scout's way, or of a march in vain. They are parts of the mail box.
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
        Bound<Label> count{"count"}, dead{"dead"};  // "lost/left"; the dead alone, when he asks
    };
    Bound<Sprite> spr_Icon{"spr_Icon"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_Level{"lbl_Level"}, lbl_Pos{"btn_Pos/lbl_Pos"};
    Bound<Label> lbl_Power{"lbl_Power"}, lbl_HeroCnt{"lbl_HeroCnt"};
    BoundGroups<Losses> losses{"losses", 3};  // soldiers, vehicles, aircraft
    Bound<UIButtonEx> btn_Pos{"btn_Pos"}, btn_Tooltip{"btn_Tooltip"};
    Bound<SceneObject> go_Failedroot{"go_Failedroot"};  // why nothing is known

    enum class Known { All, AllWithDead, Nobody };  // with the dead where else all that fell count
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
    void ToggleDead(bool ofAttacker) const;  // of one side at a time
};

struct ReportTargetView {  // of a scout, or of a march in vain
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

// What he could read of it on the map; nothing when it lies nowhere.
std::optional<FieldCell> PlaceOf(const MailObj& mail, const MailDetailObj& detail, bool ofAttacker);
std::string ScoutMessage(const MailObj& mail, const MailDetailObj& detail);  // of who scouted the player

}  // namespace game
