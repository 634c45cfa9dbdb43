// For developers, over a battle: its speed, pause and camera, the attacker's squads with their units, and what the
// battle library tells about one unit.
#pragma once
#include "core/ObjID.h"
#include "ui/debug/DebugWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
// Declared only, as the class just takes a reference to it; this spares users of the header the
// file with the events.
struct PAUSE_BATTLE;

class GUI_DebugBattle final : public DebugWindow {
public:
    // Holds nothing but the ID. The block looks up the name and the number of living units when
    // it's updated.
    struct HeroData {
        ObjID squadID;
        bool operator==(const HeroData&) const = default;
    };
    class HeroBlock : public UISheetBlock<HeroData> {
    public:
        static constexpr const char* OBJECTID = "Heroblock";
        Bound<Label> lbl_Name{"lbl_Name"};

    protected:
        void OnUpdatedBlock(const HeroData& item) override;
    };
    // A snapshot that ShowUnits takes for one row. Whether the unit is alive isn't stored; the
    // block asks for it when drawing.
    struct UnitData {
        ObjID unitID;
        std::int64_t level = 0;
        // Fixed when the row is made, so a new selection shows up only after ShowUnits has run
        // again.
        bool isSelected = false;
        bool operator==(const UnitData&) const = default;
    };
    class UnitBlock : public UISheetBlock<UnitData> {
    public:
        static constexpr const char* OBJECTID = "Unitblock";
        Bound<Label> lbl_UnitLevel{"lbl_UnitLevel"}, lbl_UnitName{"lbl_UnitName"};
        Bound<Sprite> Spr_Selectbg{"Spr_Selectbg"};

    protected:
        void OnUpdatedBlock(const UnitData& item) override;
    };
    // One line of the library's text, or an empty one that fills up the sheet.
    struct InfoData {
        std::string line;
    };
    class InfoBlock : public UISheetBlock<InfoData> {
    public:
        static constexpr const char* OBJECTID = "UnitInfoBlock";
        Bound<Label> lbl_Dmg{"lbl_Dmg"};

    protected:
        void OnUpdatedBlock(const InfoData& item) override { lbl_Dmg->text = item.line; }
    };

    Bound<Button> btnClose{"btnClose"}, btnChangeCam{"btnChangeCam"}, btnQuit{"btnQuit"}, btnSpeed{"btnSpeed"},
        btnPause{"btnPause"};
    Bound<Label> lblSpeed{"btnSpeed/lblSpeed"};
    Bound<Sprite> sprPlayIcon{"btnPause/sprPlayIcon"}, sprPauseIcon{"btnPause/sprPauseIcon"};
    Bound<SceneObject> objHeroStat{"objHeroStat"};
    Bound<Label> lblHeroLevel{"objHeroStat/lblHeroLevel"}, lblHeroName{"objHeroStat/lblHeroName"};
    Bound<UISheet> sheet_Herolist{"sheet_Herolist"}, sheet_Unitlist{"sheet_Unitlist"}, sheet_UnitInfo{"sheet_UnitInfo"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void BindOrder(const Ref<Button>& button, void (GUI_DebugBattle::*order)());
    void OnClickSpeed();
    void OnClickPause();
    void OnClickCamera();
    void OnClickQuit();
    void OnClickUnit(UnitData& item);
    void OnPaused(const PAUSE_BATTLE& event);
    bool IsPaused() const;  // by this window
    void ShowPause();
    void ShowAll();
    void ShowUnits();

    // Can stay true after a battle has ended, so read it through IsPaused.
    bool m_isPaused = false;
    // Empty means that nothing is selected. OnLoop sets both together, so that m_unit belongs to
    // m_squad.
    ObjID m_unit, m_squad;
};

}  // namespace game
