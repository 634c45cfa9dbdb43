// How many: a slider, buttons that go on stepping while they are held, and a number that the player may type.
//     CountSelector count{{.slider = "sldCount", .minus = "btnMinus", .plus = "btnPlus", .input = "inputCount"}};
//     count.Bind(this, &GUI_X::OnCount);  // void OnCount(std::int64_t count), in OnBuilt
//     count.SetRange(1, held);            // the window hears of it
#pragma once
#include "ui/controls/HeldButton.h"

namespace game {

class CountSelector : WindowPart {
public:
    struct Names {  // of its controls; what has none is left out
        const char* slider = nullptr;
        const char *minus = nullptr, *plus = nullptr, *max = nullptr;
        const char* input = nullptr;
        std::int64_t step = 1;
        bool sliderFromLeast = false;  // its left end is the least count, else 0
        bool sliderRoundsDown = false;
        bool stepsClick = true;  // minus and plus make a sound
        bool sliderSounds = true;
        bool clearedIsLeast = false;    // a field without a number is the least count, else what was chosen before
        bool zeroIsNone = false;        // a typed 0 chooses nothing at all, else the least count
        bool tooManyIsRefused = false;  // typed, it changes nothing, else it is as many as may be
    };
    explicit CountSelector(const Names& names);

    template <class D>
    void Bind(D* window, void (D::*onCount)(std::int64_t)) {
        Bind(*window, window, onCount);
    }
    template <class D>  // in a row, whose block hears of it
    void Bind(GUIDisplay& window, D* listener, void (D::*onCount)(std::int64_t)) {
        BindControls(window);
        m_onCount = {listener, onCount};
    }
    // Keeps what is chosen, if it may; 0 when there is nothing. The second lets him choose 0, too.
    void SetRange(std::int64_t least, std::int64_t most) { Limit(least, most, false); }
    void SetRangeOrNone(std::int64_t least, std::int64_t most) { Limit(least, most, true); }
    void Select(std::int64_t count);  // the nearest that may be
    // What he has already: plus and slider land on full steps of both together.
    void SetBase(std::int64_t base) { m_base = base; }
    // What the slider's right end stands for, where that isn't the most that he may choose just now.
    void SetSliderEnd(std::int64_t end);
    std::int64_t Count() const { return m_count; }
    std::int64_t Most() const { return m_most; }
    Callable<std::int64_t(std::int64_t)> settleSlider;  // where it comes to rest instead

private:
    void BindControls(GUIDisplay& window);
    void BindStep(GUIDisplay& window, HeldButton& button, std::int64_t direction);
    void Limit(std::int64_t least, std::int64_t most, bool orNone);
    std::int64_t Allowed(std::int64_t count) const;
    void Change(std::int64_t count) { Take(Allowed(count)); }  // by the player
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
        m_tooManyIsRefused, m_orNone = false;
};

}  // namespace game
