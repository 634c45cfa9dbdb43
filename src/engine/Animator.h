// Plays named animation states on layers and reports how far each has got. There is no animation data: a state lasts as
// long as its entry in `clips` says, or kStandInLength without one. While `clips` is empty, any name can be played.
#pragma once
#include <map>

#include "engine/SceneObject.h"

namespace engine {

struct AnimatorState {
    std::string name;
    float normalizedTime = 0;  // 1 is one full pass
    float length = 0;          // seconds at speed 1
    bool loop = false;
};

class Animator : public Component {
public:
    static constexpr float kStandInLength = 0.5f;
    struct Clip {
        float length = kStandInLength;
        bool loop = false;
    };

    static void describe(Class<Animator>& c) { c.copiesWhole(); }
    std::map<std::string, Clip, std::less<>> clips;
    std::map<std::string, float, std::less<>> parameters;  // flags and triggers are 0 or 1
    float speed = 1;
    bool ignoresTimeScale = false;

    void play(std::string_view state, int layer = 0, float normalizedTime = 0);
    void playInFixedTime(std::string_view state, int layer = 0, float seconds = 0);
    // The new state starts at once, but the old one stays the current state until the fade is over.
    void crossFade(std::string_view state, float seconds, int layer = 0);
    void reset() { m_layers.clear(); }  // back to playing nothing
    const AnimatorState& state(int layer = 0) const;
    const AnimatorState& nextState(int layer = 0) const;  // the state that is fading in, else one without a name
    bool inTransition(int layer = 0) const;
    int layerCount() const { return static_cast<int>(m_layers.size()); }  // layers used so far
    float layerWeight(int layer) const;  // how much the layer shows; 1 unless it was set
    void setLayerWeight(int layer, float weight) { fadeLayerWeight(layer, weight, weight, 0); }
    void fadeLayerWeight(int layer, float from, float to, float seconds);
    bool hasState(std::string_view state) const { return clips.empty() || clips.contains(state); }
    float clipLength(std::string_view state) const;  // 0: `clips` doesn't list the state
    void advance(float seconds);  // at once, without waiting for the next frame; 0 only shows the first pose

    void onEnable() override;
    void onDisable() override;

private:
    struct Layer {
        AnimatorState current, next;
        float fade = 0;  // seconds until `next` becomes `current`
        bool fading = false;
        float weight = 1, targetWeight = 1, weightSpeed = 0;
    };
    AnimatorState Begin(std::string_view state, float normalizedTime) const;
    Layer& At(int layer);
    std::vector<Layer> m_layers;
    int m_index = -1;
};

}  // namespace engine
