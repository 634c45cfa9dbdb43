// A bar that two servers share by their points, and the glow where their parts meet.
//     TugOfWar points{"m_pgMyServer", "m_pgOtherServer", "m_goEffectRoot"};
//     points.Begin();                      // the next points are shown at once
//     points.Show(own.score, other.score); // later ones slide into place
#pragma once
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class TugOfWar {
public:
    TugOfWar(const char* own, const char* other, const char* front) : own(own), other(other), front(front) {}
    static double PartOf(std::uint64_t own, std::uint64_t other);  // own part in steps of 0.01; 0.5 without points
    void Begin();
    bool Show(std::uint64_t own, std::uint64_t other);  // returns whether the bar moves
    void Finish();                                      // skips the rest of the slide

    Bound<ProgressBar> own, other;
    Bound<SceneObject> front;
    float length = 0;                    // of the bar, along which the front moves
    std::function<void(float)> onMoved;  // called with the part of the player's own server

private:
    void Draw(float part);
    Routine Slide(float part);

    RoutineHandle m_sliding;
    float m_target = 0.5f;
    bool m_begins = true;
};

}  // namespace game
