// Lists the rallies of the player's guild that defend a city or tower, and the members of the chosen rally. Its leader
// can call the rally home.
//     GUI_CityForcePostWindow::OpenFor(cityOrTower);
#pragma once
#include "core/FieldCell.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct FieldTaskObj;

class GUI_CityForcePostWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        ObjID cityOrTower;
    };
    static void OpenFor(const ObjID& cityOrTower);  // only if the player's guild holds the place

    struct Troop {  // of one player
        ObjID march;
        std::string name;  // empty: the player is unknown
        std::uint64_t portrait = 0;
        std::int32_t commanderRank = 0, level = 0;
        std::int64_t battlePower = 0;
        FieldCell cell;
        bool operator==(const Troop&) const = default;
    };
    struct TroopView {
        Bound<Sprite> spr_Hero{"spr_Hero"}, spr_LevelBG{"spr_LevelBG"};
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
        Bound<Label> lbl_Coord{"lbl_Coord"}, lbl_Level{"lbl_Level"}, lbl_Name{"lbl_Name"};
        Bound<Label> lbl_BattlePower{"lbl_BattlePower"};
        Bound<Button> btn_Coord{"btn_Coord"};
        void Show(const Troop& troop) const;
    };
    struct Rally : Troop {  // with the battle power of all its members
        bool operator==(const Rally&) const = default;
    };
    class RallyBlock : public UISheetBlock<Rally> {
    public:
        static constexpr const char* OBJECTID = "SquadSummaryBlock";
        BoundGroup<TroopView> troop{""};

    protected:
        void OnInitialized() override { NotifyOnClick(troop->btn_Coord); }
        void OnUpdatedBlock(const Rally& rally) override { troop->Show(rally); }
    };
    struct Member : Troop {
        int squads = 0, beatenSquads = 0;
        int infantry = 0, vehicles = 0, aircraft = 0;  // units
        bool operator==(const Member&) const = default;
    };
    class MemberBlock : public UISheetBlock<Member> {
    public:
        static constexpr const char* OBJECTID = "SquadDetailBlock";
        BoundGroup<TroopView> troop{""};
        Bound<Label> lbl_AliveHero{"lbl_AliveHero"}, lbl_InjuryHero{"lbl_InjuryHero"};
        Bound<Label> lbl_Infantry{"lbl_Infantry"}, lbl_Vehicle{"lbl_Vehicle"}, lbl_Aircraft{"lbl_Aircraft"};

    protected:
        void OnInitialized() override { NotifyOnClick(troop->btn_Coord); }
        void OnUpdatedBlock(const Member& member) override;
    };
    Bound<Label> lbl_Title{"lbl_Title"};
    Bound<UISheet> sheet_SquadSummary{"sheet_SquadSummary"}, sheet_SquadDetail{"sheet_SquadDetail"};
    Bound<UIButtonEx> btn_ComebackHome{"btn_ComebackHome"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin() { m_chosen = {}; }
    void ShowAll();
    void ShowChosen();
    void OnChoose(Rally& rally);
    void OnClickRallyPlace(Rally& rally) { GoTo(rally); }
    void OnClickMemberPlace(Member& member) { GoTo(member); }
    void GoTo(const Troop& troop);
    void OnClickReturn();

    PARAM m_param;
    ObjID m_chosen;  // march of the chosen rally's leader
};

}  // namespace game
