// A bar that two servers push towards each other by their points, and what glows where they meet.
//     TugOfWar points{"m_pgMyServer", "m_pgOtherServer", "m_goEffectRoot"};
//     points.Begin();                      // what comes next is there at once
//     points.Show(own.score, other.score); // from then on it slides there
#pragma once
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class TugOfWar {
public:
    TugOfWar(const char* own, const char* other, const char* front) : own(own), other(other), front(front) {}
    static double PartOf(std::uint64_t own, std::uint64_t other);  // in hundredths; a half while there are no points
    void Begin();
    bool Show(std::uint64_t own, std::uint64_t other);  // whether it moves
    void Finish();                                      // what it slides to is there now

    Bound<ProgressBar> own, other;
    Bound<SceneObject> front;
    float length = 0;                    // of the bar, along which the front moves
    std::function<void(float)> onMoved;  // with the part of his own server

private:
    void Draw(float part);
    Routine Slide(float part);

    RoutineHandle m_sliding;
    float m_target = 0.5f;
    bool m_begins = true;
};

}  // namespace game
