// Lets the player choose a count: with a slider, with buttons that repeat while they are held, or by typing a number.
//     CountSelector count{{.slider = "sldCount", .minus = "btnMinus", .plus = "btnPlus", .input = "inputCount"}};
//     count.Bind(this, &GUI_X::OnCount);  // void OnCount(std::int64_t count), in OnBuilt
//     count.SetRange(1, held);            // also calls OnCount
#pragma once
#include "ui/controls/HeldButton.h"

namespace game {

class CountSelector : WindowPart {
public:
    struct Names {  // names of the controls, null for missing ones, and options
        const char* slider = nullptr;
        const char *minus = nullptr, *plus = nullptr, *max = nullptr;
        const char* input = nullptr;
        std::int64_t step = 1;
        bool sliderFromLeast = false;  // the slider's left end is the least count instead of 0
        bool sliderRoundsDown = false;
        bool stepsClick = true;  // minus and plus make a sound
        bool sliderSounds = true;
        bool clearedIsLeast = false;    // a field without a number means the least count instead of the previous one
        bool zeroIsNone = false;        // typing 0 selects 0 instead of the least count
        bool tooManyIsRefused = false;  // typing too large a number changes nothing instead of selecting the maximum
    };
    explicit CountSelector(const Names& names);

    template <class D>
    void Bind(D* window, void (D::*onCount)(std::int64_t)) {
        Bind(*window, window, onCount);
    }
    template <class D>  // for another listener than the window, such as a sheet's block
    void Bind(GUIDisplay& window, D* listener, void (D::*onCount)(std::int64_t)) {
        BindControls(window);
        m_onCount = {listener, onCount};
    }
    // Keep the selected count if it is still allowed, or else select the nearest one; 0 if none is allowed. The second
    // function also allows 0.
    void SetRange(std::int64_t least, std::int64_t most) { Limit(least, most, false); }
    void SetRangeOrNone(std::int64_t least, std::int64_t most) { Limit(least, most, true); }
    void Select(std::int64_t count);   // selects `count` or, if that is not allowed, the nearest one
    void Propose(std::int64_t count);  // the same, unless the player has chosen a count since the last Select
    void Choose(std::int64_t count);   // the same as Select, for a count that the player has named
    // How many the player already has. The plus button and the slider then bring the total to a full step.
    void SetBase(std::int64_t base) { m_base = base; }
    // The count at the slider's right end, if that isn't the highest allowed count.
    void SetSliderEnd(std::int64_t end);
    std::int64_t Count() const { return m_count; }
    std::int64_t Most() const { return m_most; }
    Callable<std::int64_t(std::int64_t)> settleSlider;  // may replace the count that the slider has chosen

private:
    void BindControls(GUIDisplay& window);
    void BindStep(GUIDisplay& window, HeldButton& button, std::int64_t direction);
    void Limit(std::int64_t least, std::int64_t most, bool orNone);
    std::int64_t Allowed(std::int64_t count) const;
    void Set(std::int64_t count);
    void Change(std::int64_t count) { Take(Allowed(count)); }  // for changes by the player
    void Take(std::int64_t count);
    std::int64_t Next(std::int64_t steps) const;
    std::int64_t OnFullStep(std::int64_t count) const;
    void OnSlider();
    std::int64_t Typed() const;
    void OnInput();
    void TakeTyped();
    void ShowCount();
    std::int64_t SliderBegin() const { return m_sliderFromLeast ? m_least : 0; }
    std::int64_t SliderEnd() const { return m_sliderEnd.value_or(m_most); }

    Bound<Slider> m_slider;
    HeldButton m_minus, m_plus;
    Bound<UIButtonEx> m_max;
    Bound<Input> m_input;
    Callable<void(std::int64_t)> m_onCount;
    std::int64_t m_step, m_least = 1, m_most = 1, m_count = 1;
    std::optional<std::int64_t> m_base, m_sliderEnd;
    bool m_sliderFromLeast, m_sliderRoundsDown, m_stepsClick, m_sliderSounds, m_clearedIsLeast, m_zeroIsNone,
        m_tooManyIsRefused, m_orNone = false, m_isPlayersChoice = false;
};

}  // namespace game
