// Shows a hero's cores beside him: as three gauges around one button, and on the cores' tab as a button each. What has
// grown since the player last looked fills before his eyes.
//     HeroCoreView cores;
//     cores.Bind(*this, {this, &GUI_X::OnCore}, {this, &GUI_X::OnTapCores});  // a core is chosen; the whole is tapped
//     cores.Show(hero, m_tab == Core);   // as often as you like; null hides them
#pragma once
#include "core/Ptr.h"
#include "model/heroes/HeroCores.h"
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"

namespace game {

struct CoreGauge {
    Bound<ProgressBar> progForeground{"progForeground"};
    Bound<Sprite> sprForeground{"progForeground/sprForeground"};
    Bound<Sprite> sprBackGround{"sprBackGround"};  // a full ring in the previous colour
    void Show(const CoreProgress& progress, float fill) const;
    void Hide() const;
};

class HeroCoreView : WindowPart {
public:
    static constexpr int kCores = 3;
    static constexpr EnumCoreType TypeOf(std::size_t core) { return static_cast<EnumCoreType>(core + 1); }
    struct Effect {
        KeptUIEffect effect{""};
    };
    struct Whole {
        Bound<UIButtonEx> button{""};
        BoundGroups<CoreGauge> listNinthCoreValues{"listNinthCoreValues", kCores};
        KeptUIEffect unlock{"fx_dm"}, growth{"fx_dm2"};
    };
    struct Core {
        Bound<UIButtonEx> btnCore{""};
        CoreGauge gauge;
        Bound<Label> lblCore{"lblCore"};
        BoundList<Sprite> listSprPoint{"listSprPoint", CoreProgress::kLevelsOfColor};
        Bound<Sprite> sprLock{"sprLock"};
        Bound<SceneObject> goSelect{"goSelect"};
        BoundGroups<Effect> idle{"core", CoreProgress::kLevelsOfColor};  // at the core's points
        KeptUIEffect growth{"fx_core_trans"}, arrival{"fx_core_trans"};
        void ShowLock(bool open) const;
        void Show(const CoreProgress& progress) const;
    };

    void Bind(GUIDisplay& window, Callable<void()> onCore, Callable<void()> onWhole);
    void Show(const Ptr<const HeroObj>& hero, bool isTab);
    EnumCoreType Selected() const { return m_selected; }

    BoundGroup<Whole> whole{"goNinthCore"};
    Bound<SceneObject> goThirdCore{"goThirdCore"};
    BoundGroups<Core> listThirdCoreValues{"goThirdCore/listThirdCoreValues", kCores};
    BoundGroups<Effect> unlocks{"goLeft/fx_dm", kCores};

private:
    using All = std::array<CoreProgress, kCores>;
    struct Shown {
        ObjID hero;
        bool isTab = false, isOpen = false;
        std::array<bool, kCores> open{};
        All progress;
        bool operator==(const Shown&) const = default;
    };
    void Select(EnumCoreType core);
    void Draw(std::size_t core, const CoreProgress& progress);
    Routine ShowWhole(All from);
    Routine Unlock(std::size_t core, CoreProgress from, double delay);
    Routine Fill(std::vector<std::size_t> cores, All from);
    void ShowIdle(std::size_t core, const CoreProgress& progress);
    Routine FollowChat();
    void EndEffects();

    Ref<GUIDisplay> m_window;
    Callable<void()> m_onCore;
    EnumCoreType m_selected{1};
    Shown m_shown;
    std::vector<RoutineHandle> m_playing;
};

}  // namespace game
