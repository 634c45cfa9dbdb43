// Plays a film for a camera or into a texture. Nothing is drawn: it only keeps the film's length and progress.
#pragma once
#include <string>

#include "engine/Callable.h"
#include "engine/Camera.h"
#include "engine/Widgets.h"

namespace engine {

enum class VideoTarget { FarPlane, NearPlane, Texture };
enum class VideoAspect { FitInside = 3, FitOutside };

class VideoPlayer : public Component {
public:
    std::string file;  // opened when it begins to play
    bool loop = false;
    bool skipsFrames = false;  // to keep up with the time
    VideoTarget target = VideoTarget::NearPlane;
    VideoAspect aspect = VideoAspect::FitInside;
    Ref<Camera> camera;
    Ref<Texture> texture;
    Event<void()> onEnd;  // after each round of a loop too

    void play();
    void stop();
    bool isPlaying() const { return m_playing; }
    bool isPrepared() const { return m_length > 0; }  // true some time after `play`; never if there is no such film
    double time() const { return m_time; }            // seconds
    double length() const { return m_length; }

    void update() override;

private:
    bool m_playing = false;
    double m_time = 0, m_length = 0;
};

}  // namespace engine
