// The rows of the guild's building window: buildings of one type that the guild has, can build now, or could build
// after a research.
//     ShowGuildBuildings(*sheetBuilding, type);
#pragma once
#include <functional>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"

namespace game {
struct GuildBuildingObj;

struct GuildBuildingRow {
    enum Type { Stands, Free, Research };
    Type type = Stands;
    ObjID building;                                // only the kind, unless the building exists
    std::int64_t research = 0, researchLevel = 0;  // the research that allows another building
};
struct WallSummary {
    std::int64_t most = 0, standing = 0, takenBack = 0;
};
struct WallWork {  // a wall that is being built or upgraded
    ObjID wall;
};
// `type` is that of COMMON_GUILD_BUILDING_INFO::tagDEFAULT. An unknown type has no buildings.
void ShowGuildBuildings(UISheet& sheet, int type);
bool CanGoThere(const GuildBuildingRow& row);

// The guild's walls with a wanted status, in the order of GuildBuildingContainer.
std::vector<Ptr<const GuildBuildingObj>> GuildWalls(const std::function<bool(EnumGuildBuildingStatus)>& isWanted);

enum class GuildBuildingTap { Build, Rebuild, Place, Work, Research };  // what a row's button means

class GuildBuildingBlock final : public UISheetBlock<GuildBuildingRow> {
public:
    Bound<Sprite> spr_BG{"spr_BG"}, spr_Portrait{"spr_Portrait"};
    Bound<Label> lbl_title{"lbl_title"}, lbl_position{"btn_position/lbl_position"}, lbl_description{"lbl_description"};
    Bound<SceneObject> go_Desc_Slider{"go_Desc_Slider"}, go_Desc_IconValue{"go_Desc_IconValue"},
        go_Desc_BuffValue{"go_Desc_BuffValue"}, goResources{"goResources"}, btn_geted{"btn_geted"};
    Bound<Label> lbl_Percent{"lbl_Percent"}, lbl_Desc_Slider_Title{"go_Desc_Slider/lbl_Desc_Slider_Title"},
        lbl_Desc_Slider_Value{"go_Desc_Slider/lbl_Desc_Slider_Value"},
        lbl_Desc_IconValue{"go_Desc_IconValue/lbl_Desc_IconValue"},
        lbl_Desc_BuffValue{"go_Desc_BuffValue/lbl_Desc_BuffValue"};
    Bound<ProgressBar> bar_Desc_Slider{"go_Desc_Slider/bar_Desc_Slider"};
    Bound<Sprite> spr_Desc_IconValue{"go_Desc_IconValue/spr_Desc_IconValue"};
    BoundList<Label> lbl_resource{"goResources/lbl_resource", 4};
    Bound<UIButtonEx> btn_position{"btn_position"}, btn_command{"btn_command"}, btn_rebuild{"btn_rebuild"},
        btn_construction{"btn_construction"}, btn_gotoResearch{"btn_gotoResearch"};
    Bound<Label> lbl_command{"btn_command/lbl_command"}, lbl_rebuildpoint{"btn_rebuild/lbl_rebuildpoint"},
        lbl_geted{"btn_geted/lbl_geted"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const GuildBuildingRow& row) override;

private:
    void ShowText(const std::string& text);
    void ShowBar(std::string_view titleKey, std::int64_t part, std::int64_t whole, float filled);
    void ShowGains(const GuildBuildingObj& building);
    void ShowPrice(EnumGuildBuildingKind kind);
};
class WallSummaryBlock final : public UISheetBlock<WallSummary> {
public:
    static constexpr const char* OBJECTID = "sheetblock_subwallinfo";
    Bound<Label> lblTitle{"lblTitle"};
    Bound<UIButtonEx> btn_ShowList{"btn_ShowList"};

protected:
    void OnInitialized() override { NotifyOnClick(btn_ShowList); }
    void OnUpdatedBlock(const WallSummary& walls) override;
};
class WallWorkBlock final : public UISheetBlock<WallWork> {
public:
    static constexpr const char* OBJECTID = "sheetblock_subconstruct";
    Bound<Label> lblName{"lblName"}, lblPercent{"lblPercent"}, lblPosition{"btnPosition/lblPosition"};
    Bound<ProgressBar> barPercent{"barPercent"};
    Bound<UIButtonEx> btnPosition{"btnPosition"};

protected:
    void OnInitialized() override { NotifyOnClick(btnPosition); }
    void OnUpdatedBlock(const WallWork& work) override;
};

}  // namespace game
