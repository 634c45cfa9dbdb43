/*
 * Counts frames until FrameSampleRate of real time has passed, shows the average CPU and GPU rates
 * of that span and starts anew. The rates serve as indexes into m_rates, so OnOpened must have
 * built those texts before a result is shown.
 */
#include "ui/debug/GUI_DebugFrameTrackWindow.h"

#include "core/text/Number.h"
#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void GUI_DebugFrameTrackWindow::OnBuilt() {
    BindControlEvent(btn_Close, &GUI_DebugFrameTrackWindow::Close, false);
}
void GUI_DebugFrameTrackWindow::OnOpened(const Param&) {
    StartAnew();
    m_rates.clear();
    for (int rate = 0; rate <= maxTargetFrameRate; ++rate) {
        // Rate 0 gets 0 ms instead of a division by zero; 60 gives "60 fps (16.7 ms)".
        m_rates.push_back(*Format("{0} fps ({1:F1} ms)", rate, rate > 0 ? 1000.0 / rate : 0));
    }
}
void GUI_DebugFrameTrackWindow::StartAnew() {
    m_frames = 0;
    m_start = engine::frame().realTime;
}

void GUI_DebugFrameTrackWindow::OnLoop() {
    ++m_frames;
    const double passed = engine::frame().realTime - m_start;
    if (passed < FrameSampleRate) return;
    // Asking for no more timings than frames counted keeps earlier spans out of the average.
    const auto timings =
        latestTimings ? latestTimings(std::min(m_frames, maxFrameTimings)) : std::vector<FrameTiming>();
    FrameTiming all;
    for (const FrameTiming& timing : timings) all = {all.cpu + timing.cpu, all.gpu + timing.gpu};
    const auto rateOf = [](double frames, double seconds) {  // a time of 0 counts as the highest rate
        constexpr double kNoise = 1e-6;                      // noise of the clock would turn 60 into 59
        return std::clamp(ToInteger<int>(seconds > 0 ? frames / seconds + kNoise : maxTargetFrameRate), 0,
                          maxTargetFrameRate);
    };
    const auto count = static_cast<double>(timings.size());
    // Without timings, counted frames over passed time must do. Otherwise 30 timings that sum to
    // 500 ms give 30 / 0.5 = 60.
    const int cpu = timings.empty() ? rateOf(m_frames, passed) : rateOf(count, all.cpu / 1000);
    const int gpu = timings.empty() ? 0 : rateOf(count, all.gpu / 1000);
    lbl_CPUframe->text = "CPU: " + m_rates[static_cast<std::size_t>(cpu)];
    if (gpu >= 1) lbl_GPUframe->text = "GPU: " + m_rates[static_cast<std::size_t>(gpu)];
    StartAnew();
}

static const Named<GUI_DebugFrameTrackWindow> s_named;

}  // namespace game
