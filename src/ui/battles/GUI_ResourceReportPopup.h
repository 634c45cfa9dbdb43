// Reports what squads have gathered, whom guild turrets have hit, or how a guild's buildings were damaged. A touch of
// the position of a turret's shot, or of a place where something was gathered, leads there.
//     Open<GUI_ResourceReportPopup>({EnumCategory::IsleResource});  // or GuildTurret, GuildBuilding
#pragma once
#include "core/FieldCell.h"
#include "ui/battles/AwayReport.h"
#include "ui/buttons/UIButtonEx.h"

namespace game {

// Holds the row types, the blocks that draw them and the handlers for clicks on a position. Each
// report becomes a Title and one row derived from Place, both carrying the report's id. The base
// holds what GoTo needs, so turret shots and gathered goods share one way to the map. Each block
// type accepts a single row type, and the sheets choose the block by the row's type. The
// parameter's category decides which of these rows are built.
class GUI_ResourceReportPopup final : public AwayReportPopup {
public:
    struct PARAM {
        EnumCategory eCategory{};
    };

    struct Title {
        std::uint64_t report = 0;
        // Only a view: the key must outlive the row, as the literals used for it do. It may be
        // empty, in which case no heading text is shown.
        std::string_view textKey;
        std::string when;
        bool operator==(const Title&) const = default;
    };
    struct Place {  // what all reports have in common
        std::uint64_t report = 0;
        std::string name;
        std::int32_t level = 0;
        // Also a view. For heroes and buildings it comes from a table row, so that text has to
        // stay in memory as long as the report row.
        std::string_view icon;
        FieldCell cell;
        bool operator==(const Place&) const = default;
    };
    struct TurretShot : Place {
        // Empty if the shot hit nobody, which the block shows as a different outcome.
        std::vector<ObjID> lostUnits;
        // Declared again in each derived row, because the inherited comparison would look at the
        // Place part alone and miss a change in the units.
        bool operator==(const TurretShot&) const = default;
    };
    struct Damage : Place {
        // The damage of this report, then the building's current and highest health. ShowDamages
        // fills them by position, so the order matters.
        std::int64_t damage = 0, health = 0, mostHealth = 0;
        bool operator==(const Damage&) const = default;
    };
    struct Gathered : Place {
        EnumResourcePoint resource{};
        std::int64_t amount = 0;
        bool operator==(const Gathered&) const = default;
    };

    class TitleBlock final : public UISheetBlock<Title> {
    public:
        static constexpr const char* OBJECTID = "block_title";
        Bound<Label> lbl_title{"lbl_title"}, lbl_receiveTime{"lbl_receiveTime"};

    protected:
        void OnUpdatedBlock(const Title& title) override;
    };
    // A lost unit needs no row type of its own: the ObjID is the whole item and LostUnit draws it.
    class LostUnitBlock final : public UISheetBlock<ObjID> {
    public:
        static constexpr const char* OBJECTID = "innerblock";
        BoundGroup<LostUnit> unit{""};

    protected:
        void OnUpdatedBlock(const ObjID& lost) override { unit->Show(lost); }
    };
    class TurretBlock final : public UISheetBlock<TurretShot> {
    public:
        static constexpr const char* OBJECTID = "block_hero_damage";
        Bound<Label> lbl_result{"lbl_result"}, lbl_nameTitle{"lbl_nameTitle"}, lbl_level{"lbl_level"},
            lbl_position{"lbl_position"};
        Bound<Sprite> spr_targetIcon{"spr_targetIcon"}, spr_level{"spr_level"};
        Bound<Button> btn_position{"btn_position"};
        Bound<UISheet> sheet_DamagedUnits{"sheet_DamagedUnits"};

    protected:
        // Passes clicks on the button to the sheet as ItemNotify, which ends in GoToTurret.
        // Without this line the button would do nothing.
        void OnInitialized() override { NotifyOnClick(btn_position); }
        void OnUpdatedBlock(const TurretShot& shot) override;
    };
    // Shows a position like the other blocks but has no button for it, so a building's row doesn't
    // lead to the map.
    class BuildingBlock final : public UISheetBlock<Damage> {
    public:
        static constexpr const char* OBJECTID = "block_building_damage";
        Bound<Label> lbl_buildingTitle{"lbl_buildingTitle"}, lbl_buildingLevel{"lbl_buildingLevel"},
            lbl_position{"lbl_position"}, lbl_damage{"lbl_damage"}, lbl_durability{"lbl_durability"};
        Bound<Sprite> spr_buildingIcon{"spr_buildingIcon"}, spr_buildingLevelBG{"spr_buildingLevelBG"};

    protected:
        void OnUpdatedBlock(const Damage& damage) override;
    };
    class GatheredBlock final : public UISheetBlock<Gathered> {
    public:
        static constexpr const char* OBJECTID = "block_collect";
        Bound<Label> lbl_nameTitle{"lbl_nameTitle"}, lbl_level{"lbl_level"}, lbl_position{"lbl_position"},
            lbl_collectValue{"lbl_collectValue"};
        Bound<Sprite> spr_LevelBG{"spr_LevelBG"}, spr_targetIcon{"spr_targetIcon"}, spr_resoureIcon{"spr_resoureIcon"};
        Bound<Button> btn_position{"btn_position"};

    protected:
        // The same route as in TurretBlock, except that it ends in GoToGathered.
        void OnInitialized() override { NotifyOnClick(btn_position); }
        void OnUpdatedBlock(const Gathered& gathered) override;
    };

    Bound<Label> lbl_title{"lbl_title"};
    // Just one of them is visible at a time. The first serves both turret shots and damaged
    // buildings, the second only what was gathered.
    Bound<UISheet> sheetBattle{"sheetBattle"}, sheetResorce{"sheetResorce"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void Forget() const override;

private:
    void ShowAll();
    void ShowDamages();
    void ShowGathered();
    // The parameter's type must match the rows that the sheet reports. This and the next method
    // exist to turn the row into a plain Place for GoTo.
    void GoToTurret(TurretShot& shot) { GoTo(shot); }
    void GoToGathered(Gathered& gathered) { GoTo(gathered); }
    void GoTo(const Place& place);

    // Set while the popup is built; ShowAll and Forget both go by its category.
    PARAM m_param;
};

}  // namespace game
