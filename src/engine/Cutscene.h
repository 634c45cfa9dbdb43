// A scene that plays along a timeline. Its template is one like any other: below the cutscene stands an object for each
// track, and below that one for each clip.
//     {"components": ["Cutscene"], "settings": {"length": 9}, "children": {
//         "Notices": {"components": ["Track"], "children": {
//             "01": {"components": ["MessageClip"], "settings": {"start": 2, "key": "door", "number": 1}}}}}}
#pragma once
#include "engine/Bound.h"
#include "engine/Callable.h"

namespace engine {

class Camera;
class Cutscene;

class Clip : public Component {
public:
    Setting<float> start{"start"}, length{"length", 1}, blendIn{"blendIn"}, blendOut{"blendOut"};  // seconds
    float end() const { return start + length; }
    float weight(float time) const;  // rises over blendIn, falls over blendOut
    Cutscene& cutscene() const;
    SceneObject* actor() const;  // of its track

    virtual void enter() {}
    virtual void play(float /*time*/) {}  // since its start, in each frame inside
    virtual void leave() {}               // passed or jumped over, or the cutscene has ended

private:
    friend class Cutscene;
    bool m_inside = false;
};

class MessageClip : public Clip {
public:
    Setting<std::string> key{"key"};
    Setting<int> number{"number"};
    void enter() override;
};

// What its clips share. A track that only holds clips needs no component.
class Track : public Component {
public:
    Link<SceneObject> actor{"actor"};
    virtual void onPlay() {}
    virtual void onStopped() {}  // however the cutscene ended
};

class Cutscene : public Component {
public:
    Setting<float> length{"length", 1};
    Setting<std::string> scene{"scene"};     // to load beside the others first
    Link<SceneObject> director{"director"};  // carries the camera that shows it, if it has its own
    float speed = 1;
    bool loop = false;
    Event<void(std::string_view key, int number)> onMessage;

    void play(Callable<void()> stopped = {}, float from = 0);
    void stop();  // leaves every clip, then calls `stopped`; a cutscene that is destroyed only leaves them
    void pause() { m_paused = true; }
    void resume() { m_paused = false; }
    bool isPlaying() const { return m_playing; }
    bool isPaused() const { return m_paused; }
    float time() const { return m_time; }
    void setTime(float time);  // the clips on the way enter and leave in the next frame, also while paused
    Camera* camera() const;    // the director's

    void update() override;
    void onDestroy() override { End(); }

private:
    void End();
    void Sample();
    Callable<void()> m_stopped;
    std::vector<Ref<Clip>> m_clips;  // by their start
    std::vector<Ref<Track>> m_tracks;
    float m_time = 0, m_sampled = 0;
    int m_run = 0;  // a clip may end the cutscene and begin it anew
    bool m_playing = false, m_paused = false;
};

}  // namespace engine
