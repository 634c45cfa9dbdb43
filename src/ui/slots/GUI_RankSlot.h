// The mark of a commander's rank. Windows have a GUI_RankSlotWrapper, which creates the slot when it is first used:
//     Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
//     Util::SetCommanderRankUI(wrapper_Rank, user.CommanderRank);  // hides the mark of a commander without a rank
#pragma once
#include <span>

#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

class GUI_RankSlot final : public Component {
public:
    // spr_BG lies behind a mark, spr_Back behind a pictogram.
    Bound<Sprite> spr_BG{"spr_BG"}, spr_Back{"spr_Back"}, spr_Rank{"spr_Rank"};
    Bound<SceneObject> go_Dimmed{"go_Dimmed"}, go_Selected{"go_Selected"}, go_FXRoot{"go_FXRoot"};

    void Make(std::int64_t rankKind, bool usePicto);
    void SwitchIcon();  // from the mark to the pictogram or back; the background stays
    void SetDimmed(bool show) { go_Dimmed->setActive(show); }
    void SetSelected(bool selected) { go_Selected->setActive(selected); }
    void Show(bool show) { object().setActive(show); }
    void ShowFX(bool show) { go_FXRoot->setActive(show); }
    bool HasEffect() const { return !go_FXRoot->children().empty(); }
    void SetEffect(std::string_view effectKey, bool allowDuplicate);

    // Shows a mark for each grade of the rank; those that are reached are coloured. A rank below 0 hides them all.
    static void SetGradeSprite(std::span<const Ref<Sprite>> grades, std::int64_t rankKind);

private:
    std::int64_t m_rankKind = 0;
    bool m_usePicto = false;
    std::string m_lastEffectKey;
};

class GUI_RankSlotWrapper final : public Component {
public:
    Setting<std::string> szItemObjName{"szItemObjName"};  // name of the slot's object; empty: the template's
    GUI_RankSlot& SLOT();

private:
    Ref<GUI_RankSlot> m_item;
};

namespace Util {
void SetCommanderRankUI(GUI_RankSlotWrapper* wrapper, std::int64_t rankKind, bool usePicto = true);
}

}  // namespace game
