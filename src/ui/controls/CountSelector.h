// How many: a slider, buttons that go on stepping while they are held, and a number that the player may type.
//     CountSelector count{{.slider = "sldCount", .minus = "btnMinus", .plus = "btnPlus", .input = "inputCount"}};
//     count.Bind(this, &GUI_X::OnCount);  // void OnCount(std::int64_t count), in OnBuilt
//     count.SetRange(1, held);            // the window hears of it
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/Controls.h"

namespace game {

class CountSelector : WindowPart {
public:
    struct Names {  // of its controls; what has none is left out
        const char* slider = nullptr;
        const char *minus = nullptr, *plus = nullptr, *max = nullptr;
        const char* input = nullptr;
        std::int64_t step = 1;
        bool sliderFromLeast = false;  // its left end is the least count, else 0
        bool stepsClick = true;        // minus and plus make a sound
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
    void SetRange(std::int64_t least, std::int64_t most);  // keeps what is chosen, if it may; 0 when there is nothing
    void Select(std::int64_t count);                       // the nearest that may be
    std::int64_t Count() const { return m_count; }
    std::int64_t Most() const { return m_most; }

private:
    void BindControls(GUIDisplay& window);
    void BindStep(GUIDisplay& window, const Ref<UIButtonEx>& button, std::int64_t direction);
    Routine RepeatWhileHeld(Ref<UIButtonEx> button, std::int64_t direction);
    void Change(std::int64_t count);  // by the player
    void OnSlider();
    void OnInput();
    void ShowCount();

    Bound<Slider> m_slider;
    Bound<UIButtonEx> m_minus, m_plus, m_max;
    Bound<Input> m_input;
    Callable<void(std::int64_t)> m_onCount;
    RoutineHandle m_repeating;
    std::int64_t m_step, m_least = 1, m_most = 1, m_count = 1;
    bool m_sliderFromLeast, m_stepsClick, m_hasRepeated = false;
};

}  // namespace game
