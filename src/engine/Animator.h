// Plays named states on layers and says how far they have got. There is no animation data: a state lasts as long as
// its clip is said to, and where nobody says, a stand-in's time. Any name can be played unless `clips` lists them.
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
    // The next state begins at once, the current one stays until then.
    void crossFade(std::string_view state, float seconds, int layer = 0);
    void reset() { m_layers.clear(); }  // plays nothing, as in the beginning
    const AnimatorState& state(int layer = 0) const;
    const AnimatorState& nextState(int layer = 0) const;  // while in a transition
    bool inTransition(int layer = 0) const;
    int layerCount() const { return static_cast<int>(m_layers.size()); }  // that have played something
    float layerWeight(int layer) const;  // how much it shows: 1 where nobody says otherwise
    void setLayerWeight(int layer, float weight) { fadeLayerWeight(layer, weight, weight, 0); }
    void fadeLayerWeight(int layer, float from, float to, float seconds);
    bool hasState(std::string_view state) const { return clips.empty() || clips.contains(state); }
    float clipLength(std::string_view state) const;  // 0 for one that isn't listed
    void advance(float seconds);                     // now; 0 only brings the first pose

    void onEnable() override;
    void onDisable() override;

private:
    struct Layer {
        AnimatorState current, next;
        float fade = 0;  // seconds until the next state is the current one
        bool fading = false;
        float weight = 1, targetWeight = 1, weightSpeed = 0;
    };
    AnimatorState Begin(std::string_view state, float normalizedTime) const;
    Layer& At(int layer);
    std::vector<Layer> m_layers;
    int m_index = -1;
};

}  // namespace engine
