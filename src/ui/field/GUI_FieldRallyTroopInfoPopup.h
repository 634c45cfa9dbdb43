// Lists the members of a rally and how many squads and units each has sent. A touch shows a member's squads.
//     Open<GUI_FieldRallyTroopInfoPopup>({.members = members});
#pragma once
#include "core/Ptr.h"
#include "ui/guild/SquadCounts.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct FieldTaskDetailData;

class GUI_FieldRallyTroopInfoPopup final : public PopupDisplay {
public:
    using Member = Ptr<const FieldTaskDetailData>;
    struct PARAM {
        std::vector<Member> members;
    };
    class Block : public UISheetBlock<Member> {
    public:
        static constexpr const char* OBJECTID = "block";
        PlayerTag player;
        SquadCounts counts;
        Bound<Button> btn_SquadInfo{"btn_SquadInfo"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_SquadInfo); }
        void OnUpdatedBlock(const Member& member) override;
    };
    SquadCounts counts;  // of all members together
    Bound<UISheet> sheetSquad{"sheetSquad"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickMember(Member& member);

    PARAM m_param;
};

}  // namespace game
