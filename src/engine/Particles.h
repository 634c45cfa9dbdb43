// The particles of an effect. Nothing is drawn: a system only knows whether it still emits and whether particles live.
#pragma once
#include "engine/Frame.h"
#include "engine/SceneObject.h"

namespace engine {

class ParticleSystem : public Component {
public:
    static void describe(Class<ParticleSystem>& c) {
        c.copiesWhole().reads<&ParticleSystem::duration>("duration").reads<&ParticleSystem::loop>("loop");
        c.reads<&ParticleSystem::startLifetime>("startLifetime");
    }
    float duration = 1;          // seconds that it emits
    float startLifetime = 0.5f;  // seconds that each particle lives
    bool loop = false;
    bool emits = true;
    bool ignoresTimeScale = false;

    void play() { m_start = Now(); }  // from the beginning, without the earlier particles
    float time() const { return static_cast<float>(Now() - m_start); }
    bool isEmitting() const { return active() && emits && (loop || time() < duration); }
    bool isAlive() const { return active() && (isEmitting() || time() < duration + startLifetime); }
    void onEnable() override { play(); }

private:
    double Now() const { return ignoresTimeScale ? frame().realTime : frame().time; }
    double m_start = 0;
};

}  // namespace engine
