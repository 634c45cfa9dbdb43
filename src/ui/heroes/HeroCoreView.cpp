/*
 * Draws a hero's cores in two forms, the three around the button and the larger ones on a tab, and
 * lets them grow from what the player last saw to their present state. Show() compares the new
 * state with m_shown, ends the running routines, reads and updates the saved values, and starts
 * new routines. These call Draw() frame by frame until the shown progress meets the real one.
 * Bind() must come first, because the routines run on its window. Since Draw() and Fill() read
 * m_shown, it has to be set before they start.
 */
#include "ui/heroes/HeroCoreView.h"

#include "core/scene/AnimatorExtension.h"
#include "core/text/JsonRecord.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/FontColor.h"
#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "ui/chat/GUI_ChatPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

using Cores = COMMON_HERO_CORE_INFO;

// What the player last saw of a core, among the three around the button and on the cores' tab.
struct CoreValue {
    // Whether the unlocking was already shown on the tab; the view around the button leaves this
    // alone.
    bool coreUnLock = false;
    // The values named ninth belong to the view around the button and those named third to the
    // tab. Keeping them apart lets each view show the growth that it hasn't shown yet.
    int ninthCoreLevel = 0;
    float ninthCorePercent = 0;
    int thirdCoreLevel = 0;
    float thirdCorePercent = 0;
    JSON_RECORD(coreUnLock, ninthCoreLevel, ninthCorePercent, thirdCoreLevel, thirdCorePercent)

    CoreProgress See(const CoreProgress& now, bool isTab) {  // returns what the player saw before
        int& level = isTab ? thirdCoreLevel : ninthCoreLevel;
        float& percent = isTab ? thirdCorePercent : ninthCorePercent;
        const CoreProgress before{std::exchange(level, now.level), static_cast<int>(percent)};
        percent = static_cast<float>(now.percent);
        return before;
    }
};
using CoreValues = std::map<EnumCoreType, CoreValue>;
// Includes the user, so that accounts on the same device don't share what was seen.
static std::string KeyOf(const HeroObj& hero) {
    return std::to_string(User::UserID()) + "_" + std::to_string(hero.MyObjID.DatabaseID());
}

// Colours and gauges

static constexpr std::uint32_t kColors[] = {0x508424, 0x325896, 0x8249C3, 0xAB8B33};
// Both colour arrays are indexed by CoreProgress::Color(), so each needs an entry for every value
// it can return.
static constexpr std::uint32_t kLabelColors[] = {0xA6CF45, 0x76BAFF, 0xAF94E4, 0xE88011};
// Adding the number of colours first keeps the remainder from turning negative: with four colours,
// 2 gives 1 and 0 wraps round to 3.
static int Before(int color) {
    return (color + CoreProgress::kColors - 1) % CoreProgress::kColors;
}
static Color ColorOf(int color) {
    return Util::MakeRGBToColor(kColors[color]);
}

// From the first completed colour on, a full ring in the previous colour lies behind the growing
// one. Below that there is nothing to show behind it.
void CoreGauge::Show(const CoreProgress& progress, float fill) const {
    const bool hasRing = progress.level >= CoreProgress::kLevelsOfColor;
    game::Show(sprForeground, true);
    sprForeground->color = ColorOf(progress.Color());
    progForeground->value = fill;
    game::Show(sprBackGround, hasRing);
    sprBackGround->fillAmount = hasRing ? 1 : 0;
    sprBackGround->color = ColorOf(Before(progress.Color()));
}
void CoreGauge::Hide() const {
    game::Show(sprForeground, false);
    game::Show(sprBackGround, false);
}

// A gauge doesn't end on the border that is drawn between two levels, but beside it.
static float BesideBorders(float fill) {
    // The first band is left at its upper end, the second at its lower end. If they were 0.3 to
    // 0.4 and 0.6 to 0.7, a fill of 0.35 would become 0.4 and one of 0.65 would become 0.6.
    if (fill >= Cores::PROGRESS_FIRST_MIN && fill <= Cores::PROGRESS_FIRST_MAX) fill = Cores::PROGRESS_FIRST_MAX;
    if (fill >= Cores::PROGRESS_SECOND_MIN && fill <= Cores::PROGRESS_SECOND_MAX) fill = Cores::PROGRESS_SECOND_MIN;
    return fill;
}

// Hides the points and the gauge even for an open core, so a call of Show() must follow before its
// progress appears.
void HeroCoreView::Core::ShowLock(bool open) const {
    game::Show(sprLock, !open);
    game::Show(lblCore, open);
    for (const auto& point : listSprPoint) game::Show(point, false);
    gauge.Hide();
}
// Points beyond the reached ones keep the previous colour once a first colour is complete. If a
// colour spans three levels, level 2 gives colour 0 to points 0 and 1 and -1 to point 2. At level
// 4, point 0 takes the colour of level 3 and the others the one before it. At level 6 the
// remainder is 0, and all take the colour of level 5, so a completed round isn't recoloured early.
static int ColorOfPoint(const CoreProgress& progress, int point) {  // -1: the point isn't reached
    const int reached = progress.level % CoreProgress::kLevelsOfColor;
    if (progress.level < CoreProgress::kLevelsOfColor) return point < reached ? 0 : -1;
    const int color = CoreProgress{progress.level - 1}.Color();
    return reached != 0 && point >= reached ? Before(color) : color;
}
void HeroCoreView::Core::Show(const CoreProgress& progress) const {
    gauge.Show(progress, progress.Fill());
    lblCore->text = std::to_string(progress.level);
    lblCore->color = Util::MakeRGBToColor(kLabelColors[progress.Color()]);
    for (int i = 0; i < static_cast<int>(listSprPoint.size()); ++i) {
        const auto& point = listSprPoint[static_cast<std::size_t>(i)];
        const int color = ColorOfPoint(progress, i);
        game::Show(point, color >= 0);
        if (color >= 0) point->color = ColorOf(color);
    }
}

// What is shown

void HeroCoreView::Bind(GUIDisplay& window, Callable<void()> onCore, Callable<void()> onWhole) {
    m_window = window;
    m_onCore = std::move(onCore);
    Listen(window, whole->button, std::move(onWhole));
    for (std::size_t i = 0; i < kCores; ++i) {
        Listen(window, listThirdCoreValues[i].btnCore, [this, i] { Select(TypeOf(i)); });
    }
}
// The selection is stored before the callback runs, so that the callback already finds the new
// core.
void HeroCoreView::Select(EnumCoreType core) {
    m_selected = core;
    for (std::size_t i = 0; i < kCores; ++i) game::Show(listThirdCoreValues[i].goSelect, TypeOf(i) == core);
    m_onCore();
}
void HeroCoreView::EndEffects() {
    // The routines are stopped before the effects are cleared, as a running one could begin them
    // again. The exchange leaves m_playing empty for the routines to come.
    for (RoutineHandle& each : std::exchange(m_playing, {})) each.stop();
    whole->growth.Show("");
    whole->unlock.Show("");
    for (std::size_t i = 0; i < kCores; ++i) {
        const Core& core = listThirdCoreValues[i];
        unlocks[i].effect.Show("");
        listThirdCoreValues[i].growth.Show("");
        listThirdCoreValues[i].arrival.Show("");
        for (Effect& idle : core.idle) idle.effect.Show("");
    }
}

// May be called often: with an unchanged state it returns at once and lets running effects go on.
// Any change, even of a single percent, ends them and starts over from the saved values.
void HeroCoreView::Show(const Ptr<const HeroObj>& hero, bool isTab) {
    Shown now{.hero = hero ? hero->MyObjID : ObjID(), .isTab = isTab, .isOpen = hero && Util::AreCoresOpen()};
    for (std::size_t i = 0; hero && i < kCores; ++i) {
        now.open[i] = Util::IsCoreOpen(*hero, TypeOf(i));
        now.progress[i] = Util::ProgressOf(*hero, TypeOf(i));
    }
    if (now == m_shown) return;
    // Must be read before m_shown is overwritten; it tells whether the tab has only just been
    // opened.
    const bool wasTab = m_shown.isTab;
    m_shown = now;
    EndEffects();
    game::Show(&whole.object(), now.isOpen && !isTab);
    game::Show(goThirdCore, now.isOpen && isTab);
    // Leaving the tab resets the selection, so the tab opens with this core again.
    if (!isTab) m_selected = EnumCoreType::Officer;
    if (!now.isOpen) return;

    // The progress counts as seen from now on, whether or not the player waits until the effects end.
    auto seen = PlayerPrefsX::GetDictionary<CoreValues>(KeyOf(*hero)).value_or(CoreValues());
    // Closed cores keep the default progress here.
    All from;
    for (std::size_t i = 0; i < kCores; ++i) {
        CoreValue& value = seen[TypeOf(i)];
        if (now.open[i]) from[i] = value.See(now.progress[i], isTab);
        if (!isTab) continue;
        Core& core = listThirdCoreValues[i];
        game::Show(core.goSelect, TypeOf(i) == m_selected);
        // A core that is open but whose unlocking wasn't shown yet still appears locked; Unlock()
        // removes the lock after its effect.
        core.ShowLock(now.open[i] && value.coreUnLock);
        if (!now.open[i]) continue;
        // Marks the unlocking as seen and picks the routine by the old value. The delay applies
        // only when the player comes to the tab, not when a core opens while he is on it. Each
        // core gets its own routine here, whereas ShowWhole() fills all open cores in one.
        m_playing.push_back(std::exchange(value.coreUnLock, true)
                                ? m_window->run(Fill({i}, from))
                                : m_window->run(Unlock(i, from[i], wasTab ? 0 : Cores::THIRD_UNLOCK_DELAY)));
    }
    PlayerPrefsX::SetDictionary(KeyOf(*hero), seen);
    m_playing.push_back(m_window->run(isTab ? FollowChat() : ShowWhole(from)));
}
void HeroCoreView::Draw(std::size_t core, const CoreProgress& progress) {
    if (m_shown.isTab) return listThirdCoreValues[core].Show(progress);
    whole->listNinthCoreValues[core].Show(progress, BesideBorders(progress.Fill()));
}

// How the cores grow

static Animator* Begin(KeptUIEffect& effect, std::string_view key) {
    effect.Show("");
    SceneObject* const made = effect.Show(key);
    return made ? &made->getOrAdd<Animator>() : nullptr;
}
// Moves one step towards the goal without passing it. With steps of 10, level 2 at 95 percent
// becomes level 3 at 0, the surplus being dropped; if the goal is level 3 at 5 percent, the next
// step lands exactly there. Progress that is already past the goal, or a step below 1, jumps
// straight to it, so that Fill() can't loop forever.
static void Advance(CoreProgress& shown, const CoreProgress& now, int percent) {
    shown.percent += percent;
    if (shown.percent >= 100) shown = {shown.level + 1, 0};
    const bool isThere = shown.level > now.level || (shown.level == now.level && shown.percent >= now.percent);
    if (isThere || percent < 1) shown = now;
}
Routine HeroCoreView::ShowWhole(All from) {
    std::vector<std::size_t> open;
    for (std::size_t i = 0; i < kCores; ++i) {
        // Closed cores are drawn too, at the default progress, but only the open ones are filled
        // afterwards.
        Draw(i, {});
        if (m_shown.open[i]) open.push_back(i);
    }
    if (!LocalData::HeroNinthCoreUnlock) {
        // Set before the wait, so that the effect isn't repeated if the routine is stopped
        // halfway.
        LocalData::HeroNinthCoreUnlock = true;
        co_await Play(Begin(whole->unlock, "FX_UI_CORE_UNLOCK"), "gui_squadeventlock_open");
    }
    co_await Fill(open, from);
}
Routine HeroCoreView::Unlock(std::size_t core, CoreProgress from, double delay) {
    co_await seconds(delay);
    const auto* const row = Cores::Instance().GetTRANSFROMTABLE(static_cast<std::int64_t>(TypeOf(core)));
    Animator* const animator = Begin(unlocks[core].effect, "FX_UI_CORE_UNLOCK");
    if (animator && row) animator->object().localPosition = row->Position;
    co_await Play(animator, "gui_squadeventlock_open");
    listThirdCoreValues[core].ShowLock(true);
    All all;
    // Fill() reads only the entries of the cores in its list, so the others may stay at their
    // defaults.
    all[core] = from;
    co_await Fill({core}, all);
}
// Each new colour begins with a new effect.
Routine HeroCoreView::Fill(std::vector<std::size_t> cores, All from) {
    const bool isTab = m_shown.isTab;
    const All now = m_shown.progress;
    const int step = isTab ? Cores::THIRD_PROGRESS_INCREASE : Cores::NINTH_PROGRESS_INCREASE;
    for (const std::size_t core : cores) Draw(core, from[core]);
    for (;;) {
        // Finished cores drop out here, which also ends the routine once none is left. On the tab
        // their lights come on at this moment, even if there was nothing to fill.
        std::erase_if(cores, [&](std::size_t core) {
            if (from[core] == now[core] && isTab) ShowIdle(core, now[core]);
            return from[core] == now[core];
        });
        if (cores.empty()) co_return;
        CoreProgress highest;
        // The effect takes the colour of the most advanced core that still grows.
        for (const std::size_t core : cores) highest.level = std::max(highest.level, from[core].level);
        const int color = highest.Color();
        const auto* const states = Cores::Instance().GetEFFECTTABLE(color);
        KeptUIEffect& growth = isTab ? listThirdCoreValues[cores.front()].growth : whole->growth;
        const Ref<Animator> effect = states ? Begin(growth, isTab ? "FX_UI_CORE_UPGRADE" : "FX_UI_MAINCORE") : nullptr;
        if (effect) co_await Play(effect, isTab ? states->Start : states->MainStart);

        const auto goesOn = [&](std::size_t core) { return from[core] != now[core]; };
        // A pass ends when a core gets beyond the colour it began with, or when all have arrived.
        // The other cores still take their step in that frame.
        for (bool isNewColor = false; !isNewColor && std::ranges::any_of(cores, goesOn); co_await nextFrame()) {
            for (const std::size_t core : cores) {
                if (!goesOn(core)) continue;
                const int level = from[core].level;
                Advance(from[core], now[core], step);
                Draw(core, from[core]);
                isNewColor |= from[core].Color() > color;
                const auto* const reached = Cores::Instance().GetEFFECTTABLE(from[core].Color());
                // The arrival effect belongs to the tab and is played only in a frame in which the
                // level changed.
                if (!isTab || from[core].level == level || !reached) continue;
                Animator* const arrival = Begin(listThirdCoreValues[core].arrival, "FX_UI_CORE_ARRIVAL");
                if (arrival) arrival->play(reached->End);
            }
        }
        if (effect) effect->play(isTab ? states->End : states->MainEnd);
    }
}

// On the cores' tab, each point has a small light. The lights are hidden while the chat lies above them.
void HeroCoreView::ShowIdle(std::size_t core, const CoreProgress& progress) {
    const auto& idle = listThirdCoreValues[core].idle;
    for (std::size_t i = 0; i < idle.size(); ++i) {
        // Points that aren't reached get no light.
        const int color = ColorOfPoint(progress, static_cast<int>(i));
        const auto* const states = color < 0 ? nullptr : Cores::Instance().GetEFFECTTABLE(color);
        Animator* const animator = states ? Begin(idle[i].effect, "FX_UI_CORE_IDLE") : nullptr;
        if (animator) animator->play(states->Idle);
    }
}
static bool IsChatOpen() {
    const GUIScene* const scene = GUIScene::Instance();
    return scene && scene->IsDisplayOpened<GUI_ChatPopup>();
}
// Sets the lights once at the start, then again at each change of the chat. It never returns by
// itself; EndEffects() stops it through its handle in m_playing.
Routine HeroCoreView::FollowChat() {
    for (;;) {
        const bool isOpen = IsChatOpen();
        for (const Core& core : listThirdCoreValues) {
            for (const Effect& idle : core.idle) game::Show(idle.effect.at, !isOpen);
        }
        co_await until([isOpen] { return IsChatOpen() != isOpen; });
    }
}

}  // namespace game
