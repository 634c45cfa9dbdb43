// Lets the player choose the resource building for a plot: a farm, ironworks or a bank.
//     Open<GUI_ResourcebuildingWindow>({plot.Position, plot.buildingKind, TerritoryObjectType::Empty});
#pragma once
#include "core/EnumsFwd.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

class GUI_ResourcebuildingWindow final : public WindowDisplay, public IUseWindowTitleMenuBarToClose {
public:
    static constexpr int kChoices = 3;
    // The plot to build on. The position goes into the construct request, while the other two only
    // decide whether Begin chooses the farm at once.
    struct PARAM {
        std::int32_t position = 0;
        eBuildingKind buildingKind{};
        TerritoryObjectType territoryObjectType{};
    };
    struct Choice {
        Bound<UIButtonEx> btn_building{""};
        Bound<Label> lbl_buildingName{"lbl_buildingName"}, lbl_buildingCount{"lbl_buildingCount"};
        Bound<Label> lbl_harvestInfo{"lbl_harvestInfo"};
        Bound<Sprite> spr_building{"spr_building"};
        Bound<SceneObject> obj_buildingSelect{"obj_buildingSelect"};
    };
    // The position in this list is the choice number, which also indexes the offers in the .cpp.
    BoundGroups<Choice> choices{"btn_building", kChoices};
    Bound<SceneObject> obj_buildingExplain{"obj_buildingExplain"};
    Bound<Label> lbl_buildingExplain{"obj_buildingExplain/lbl_buildingExplain"}, lbl_notice{"lbl_notice"};
    Bound<UIButtonEx> btn_build{"btn_build"};
    Bound<Label> lbl_buildButtonText{"btn_build/lbl_buildButtonText"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    // Opens the title bar on each refresh, not just the first, so the bar gets the present
    // parameter.
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void Choose(int choice);
    void OnClickBuild();

    // Must be filled before Begin runs, which is why both are passed to NeedParam together.
    PARAM m_param;
    // Index into choices and the offers; check that it isn't negative before using it.
    int m_chosen = -1;  // -1: none
};

}  // namespace game
