// The bar, where heroes are recruited. It lists all heroes, first those whom the player can recruit or upgrade now. A
// tap on a hero leads to his page.
//     Open<GUI_BarMainWindow>();
#pragma once
#include "engine/Animator.h"
#include "ui/controls/HeroStars.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct BarHero : TutorialSheetItem {
    explicit BarHero(std::int64_t kind);
    bool operator==(const BarHero&) const = default;
    std::int64_t kind = 0;
    Util::HeroStep step;  // {} for a hero that the player doesn't have
    bool isOwned = false, canRecruit = false, canUpgrade = false;
    ObjID piece;  // the pieces that the next step takes, with their number; empty: none
    std::int64_t held = 0, needed = 0;
};

class GUI_BarMainWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::int64_t HeroKIND = 0;  // the hero that the player looked at last
        bool b_PlayAni = false;     // the rows fade in
    };
    class Block : public UISheetBlock<BarHero> {
    public:
        Bound<Sprite> spr_Portrait{"spr_Portrait"}, spr_Rare{"spr_Rare"}, spr_Boarding{"spr_Boarding"};
        Bound<Label> lbl_HeroName{"lbl_HeroName"}, lbl_HeroPubText{"lbl_HeroPubText"};
        Bound<Label> lbl_ItemName{"lbl_ItemName"}, lbl_ItemCount{"lbl_ItemCount"};
        HeroStars stars{"spr_NormalRightGrade", "spr_LimitLeftGrade", HeroStars::Size::Big};
        BoundList<Sprite> spr_BackGrade{"spr_BackGrade", HeroStars::kCount};
        Bound<ProgressBar> slid_HeroPiece{"slid_HeroPiece"};
        Bound<Sprite> spr_bar{"slid_HeroPiece/spr_bar"};
        Bound<SceneObject> goHeroCanHire{"goHeroCanHire"}, goHeroUpgrade{"goHeroUpgrade"};
        Bound<SceneObject> goHeroComplete{"goHeroComplete"};
        KeptUIEffect rarity{"goFX"};
        Bound<Button> btn_GoGachaWindow{"btn_GoGachaWindow"};
        Bound<Animator> anim{""};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_GoGachaWindow); }
        void OnUpdatedBlock(const BarHero& hero) override;
    };
    // Opens a hero's page; `page` is a parameter of GUI_BarWindow. If the list is open, it makes way, and comes back
    // later at the hero `heroOfList`.
    static void OpenPage(const Param& page, std::int64_t heroOfList);

    Bound<UISheet> m_sheet_herolist{"m_sheet_herolist"};
    Bound<Button> btn_Filter{"btn_Filter"}, btn_Popup{"btn_Popup"};
    Bound<Label> lbl_Filter{"btn_Filter/lbl_Filter"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    enum class SheetViewFilter { ALL, NotPossses, Posses };  // in the order in which btn_Filter changes them
    static std::vector<BarHero> Heroes(SheetViewFilter filter);
    void ShowHeroes();
    void LookAt(std::int64_t kind);
    void OnClick_Sort();
    void OnClick_Popup();
    void OnClickHero(BarHero& hero);
    void OnClick_GoGachaWindow(BarHero& hero);
    Routine GoTo(BarHero hero);
    Routine PlayRows(std::string state);

    PARAM m_param;
    SheetViewFilter m_filter = SheetViewFilter::ALL;
    std::int64_t m_selected = 0;
    RoutineHandle m_playing;
};

}  // namespace game
