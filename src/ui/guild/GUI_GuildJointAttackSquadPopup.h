// Shows the squads of a march, or of a player who helps to defend a place. A tap on a hero opens his details above.
//     Open<GUI_GuildJointAttackSquadPopup>(GUI_GuildJointAttackSquadPopup::PARAM(march));
#pragma once
#include "model/troops/SquadData.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct FieldTaskDetailData;

class GUI_GuildJointAttackSquadPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t userID = 0, battlePower = 0;
        std::int64_t load = 0;  // that the squads can bring home
        SquadDatas squads = {};

        PARAM() = default;
        explicit PARAM(const FieldTaskDetailData& march);
        explicit PARAM(const SquadOperationData& defence);
    };
    struct SquadSlot {
        BoundGroup<HeroSlot> Slot_Hero{"Slot_Hero"};
        Bound<Sprite> spr_RegisterableUnit{"spr_RegisterableUnit"};  // type of unit that the hero leads
        Bound<Label> lbl_UnitCount{"lbl_UnitCount"};
    };

    Bound<Label> lbl_BattlePower{"lbl_BattlePower"}, lbl_Capacity{"lbl_Capacity"};
    BoundGroups<SquadSlot> squadSlots{"squadSlots", 5};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickHero(int squad);

    PARAM m_param;
};

}  // namespace game
