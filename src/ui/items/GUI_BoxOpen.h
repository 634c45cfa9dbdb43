// Opens one of the player's boxes, and shows page by page what was in it, the best things with effects.
//     Open<GUI_BoxOpen>({.package = box, .rewards = opened.rewards, .luckyRewards = opened.luckyRewards});
#pragma once
#include "core/ObjID.h"
#include "engine/Animator.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BoxOpen final : public PopupDisplay {
public:
    struct PARAM {
        ObjID package;
        std::vector<ObjID> rewards, luckyRewards;  // equipment by the ids of the new pieces
    };
    Setting<float> m_fOffset{"m_fOffset", 160};                           // between the middles of two tiles
    Setting<int> m_iWidthCnt{"m_iWidthCnt", 7}, m_iHight{"m_iHight", 3};  // tiles in a row, and rows

    Bound<UIButtonEx> btn_Config{"btn_Config"}, btn_CheckBox{"btn_CheckBox"};
    Bound<Label> lbl_Config{"btn_Config/lbl_Config"};
    Bound<Sprite> spr_BoxOpen{"spr_BoxOpen"}, spr_BoxClose{"spr_BoxClose"};
    BoundList<Sprite> spr_Boxs{"spr_Boxs", 2};  // the box of heroes' pieces, and that of equipment
    Bound<SceneObject> root_Obj{"root_Obj"};
    Bound<GUI_ItemSlotWrapper> root_Effect{"root_Effect"};  // the tile that is cloned for each reward
    Bound<Animator> mAnimator{""};

    std::vector<ObjID> Shown() const;  // revealed on this page so far

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    struct Reward {
        ObjID id;
        bool isGreat = false;
    };
    struct Tile {
        Ref<GUI_ItemSlotWrapper> wrapper;
        ObjID shown = {};
    };
    enum class Step { Shows, Waits, Done };

    std::vector<Reward> Rewards() const;
    float PlayBox(const std::vector<Reward>& rewards);  // returns its length in seconds
    Routine OpenBox();
    Routine Reveal(Reward reward, Vec3 place, std::size_t tile);
    Vec3 PlaceOf(int index, int count) const;
    void ShowButton(Step step);
    void HideTiles();
    void OnClickNext();
    void OnClickDone();

    PARAM m_param;
    std::vector<Tile> m_tiles;  // used again on the next page
    RoutineHandle m_opening;
    Step m_step = Step::Shows;
};

}  // namespace game
