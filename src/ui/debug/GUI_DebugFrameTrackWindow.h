// How long a frame takes the processor and the graphics processor. Where the phone doesn't measure that, the time
// between frames stands for the first.
#pragma once
#include "ui/debug/DebugWindow.h"

namespace game {

class GUI_DebugFrameTrackWindow final : public DebugWindow {
public:
    struct FrameTiming {  // in milliseconds
        double cpu = 0, gpu = 0;
    };
    static constexpr int maxFrameTimings = 128, maxTargetFrameRate = 120;
    // The latest frames, as many as are asked for at most. No phone of ours measures any.
    static inline std::function<std::vector<FrameTiming>(int count)> latestTimings;

    Bound<Label> lbl_CPUframe{"lbl_CPUframe"}, lbl_GPUframe{"lbl_GPUframe"};
    Bound<Button> btn_Close{"btn_Close"};
    double FrameSampleRate = 0.1;  // seconds for each reading

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    void StartAnew();

    int m_frames = 0;
    double m_start = 0;
    std::vector<std::string> m_rates;  // " 60 fps (16.7 ms)", by the rate: a frame that is measured makes no texts
};

}  // namespace game
