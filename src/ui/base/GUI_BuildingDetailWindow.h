// Tells what a building is for and what it does at each of its levels. Farms and the like can be torn down here.
//     Open<GUI_BuildingDetailWindow>({.kind = eBuildingKind::FARM, .position = farm->BuildingPosition()});
#pragma once
#include "engine/Animator.h"
#include "ui/base/BuildingLines.h"
#include "ui/base/BuildingView.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {

class GUI_BuildingDetailWindow final : public WindowDisplay,
                                       public IUseWindowTitleMenuBarToClose,
                                       public IUseWindowTitleMenuBarBuildingInfo {
public:
    struct PARAM {
        eBuildingKind kind{};
        std::int32_t position = 0;
    };

    Bound<Label> lbl_text{"lbl_text"}, lbl_level{"lbl_level"};
    Bound<SceneObject> obj_bottomDetail{"obj_bottomDetail"};
    BuildingLineSheet sheet_buildingInfoMultiLine{"sheet_buildingInfoMultiLine", "obj_builldingInfoSingleLine"};
    Bound<Button> btn_levelLeft{"btn_levelLeft"}, btn_levelRight{"btn_levelRight"};
    BoundList<Sprite> spr_bottomBackground{"spr_bottomBackground", 2};
    Bound<Button> btn_buildingInfoUp{"btn_buildingInfoUp"}, btn_buildingInfoDown{"btn_buildingInfoDown"};
    Bound<Button> btn_buildingDestroy{"btn_buildingDestroy"}, btn_buildingDestroyCancel{"btn_buildingDestroyCancel"};
    Bound<Animator> buildingInfoAnimator{"buildingInfoAnimator"};

    std::string MainTitle() const override { return {}; }
    std::string BuildingNameTitle() const override;
    std::string BuildingLevelTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    void ShowLevel(int level);
    void OnClickLevel(int step) { ShowLevel(m_level + step); }
    void SlideLines(bool up);
    Routine PlaySlide(bool up, bool moves);
    void OnClickBuildingDestroy();
    void Destroy();
    void OnClickBuildingDestroyCancel();
    void CancelDestroy();

    PARAM m_param;
    BuildingView m_view;
    int m_ownLevel = 1, m_level = 0;  // of the building, and the one that is looked at; 0: not yet chosen
    RoutineHandle m_sliding;
    static inline bool s_linesUp = false;  // as the player left them
};

}  // namespace game
