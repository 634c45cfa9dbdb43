// Sounds and their sources. Nothing is heard, but each source knows what it plays and when that ends.
#pragma once
#include "engine/Assets.h"
#include "engine/Frame.h"

namespace engine {

class AudioClip : public Asset {
public:
    float length = 1;  // seconds
};

class AudioSource : public Component {
public:
    static void describe(Class<AudioSource>& c) { c.copiesWhole(); }
    Ref<AudioClip> clip;
    float volume = 1;  // from 0 to 1
    float pitch = 1;
    float pan = 0;  // -1 is left, 1 is right
    bool loop = false;
    bool mute = false;
    int group = 0;                             // number of the mixer group
    bool inWorld = false;                      // heard from the object's position
    float minDistance = 1, maxDistance = 500;  // full volume up to minDistance, silent from maxDistance on
    float spread = 0;                          // degrees over which a sound in the world is heard; 0: from one point

    void play() { m_start = frame().realTime; }  // from the beginning
    void stop() { m_start = -1; }
    bool isPlaying() const {
        return active() && clip && m_start >= 0 && (loop || (frame().realTime - m_start) * pitch < clip->length);
    }
    void onDisable() override { stop(); }

private:
    double m_start = -1;  // in real time: sounds go on while the game's time stands still
};

class AudioListener : public Component {};  // the ear; one is enabled at a time

}  // namespace engine
