// Shows how long a frame takes on the CPU and on the GPU. If the phone doesn't measure that, the time between frames is
// shown for the CPU.
#pragma once
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_DebugFrameTrackWindow final : public DebugWindow {
public:
    struct FrameTiming {  // in milliseconds
        double cpu = 0, gpu = 0;
    };
    static constexpr int maxFrameTimings = 128, maxTargetFrameRate = 120;
    // Returns the timings of the latest frames, at most `count`. None of our phones measures them.
    static inline std::function<std::vector<FrameTiming>(int count)> latestTimings;

    Bound<Label> lbl_CPUframe{"lbl_CPUframe"}, lbl_GPUframe{"lbl_GPUframe"};
    Bound<Button> btn_Close{"btn_Close"};
    double FrameSampleRate = 0.1;  // seconds between readings

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void StartAnew();

    int m_frames = 0;
    double m_start = 0;
    std::vector<std::string> m_rates;  // by rate: "60 fps (16.7 ms)"; ready-made, to keep measuring cheap
};

}  // namespace game
