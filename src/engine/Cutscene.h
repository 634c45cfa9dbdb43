// A scene that plays along a timeline. Its template is like any other: the cutscene has a child object for each track,
// and each track has one for each clip.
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
    float weight(float time) const;  // rises from 0 to 1 during blendIn, falls during blendOut
    Cutscene& cutscene() const;
    SceneObject* actor() const;  // the actor of the clip's track

    virtual void enter() {}
    virtual void play(float /*time*/) {}  // called in each frame of the clip, with the seconds since its start
    virtual void leave() {}               // called when the clip is over or skipped, or the cutscene has ended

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

// What the clips of a track share. An object that only holds clips needs no Track component.
class Track : public Component {
public:
    Link<SceneObject> actor{"actor"};
    virtual void onPlay() {}
    virtual void onStopped() {}  // called however the cutscene ends
};

class Cutscene : public Component {
public:
    Setting<float> length{"length", 1};
    Setting<std::string> scene{"scene"};     // loaded beside the other scenes before the cutscene begins
    Link<SceneObject> director{"director"};  // the cutscene's own camera is on this object or below it, if there is one
    float speed = 1;
    bool loop = false;
    Event<void(std::string_view key, int number)> onMessage;

    void play(Callable<void()> stopped = {}, float from = 0);
    void stop();  // leaves all clips, then calls `stopped`; destroying the cutscene doesn't call it
    void pause() { m_paused = true; }
    void resume() { m_paused = false; }
    bool isPlaying() const { return m_playing; }
    bool isPaused() const { return m_paused; }
    float time() const { return m_time; }
    void setTime(float time);  // clips on the way are entered and left in the next frame, even while paused
    Camera* camera() const;    // on or below the director; null: there is none

    void update() override;
    void onDestroy() override { End(); }

private:
    void End();
    void Sample();
    Callable<void()> m_stopped;
    std::vector<Ref<Clip>> m_clips;  // sorted by start
    std::vector<Ref<Track>> m_tracks;
    float m_time = 0, m_sampled = 0;
    int m_run = 0;  // changes at each end: a clip may stop the cutscene and play it again
    bool m_playing = false, m_paused = false;
};

}  // namespace engine
