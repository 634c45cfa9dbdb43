// Finds places on a model by a key, such as the place where a plate hangs. Each place registers itself when it wakes:
//     class Spots final : public WorldTransformTransmitterBase<int> {};            // on the model
//     class Spot final : public WorldTransformTransmitterUnitBase<int, Spots> {};  // on each place below
//     effect.setParent(&spots.GetSubTransform(3));
#pragma once
#include <map>

#include "engine/Bound.h"

namespace game {
using namespace engine;

template <class Key>
class WorldTransformTransmitterBase : public Component {
public:
    virtual bool IsValidKey(const Key&) const { return true; }

    bool Register(const Key& key, SceneObject& place) {
        if (!IsValidKey(key)) return false;
        m_places[key] = place;
        return true;
    }
    bool ContainsKey(const Key& key) const { return m_places.contains(key); }
    std::size_t Count() const { return m_places.size(); }
    SceneObject& GetSubTransform(const Key& key) const {  // the model itself where there is no such place
        const auto found = m_places.find(key);
        return found != m_places.end() && found->second ? *found->second : object();
    }

private:
    std::map<Key, Ref<SceneObject>> m_places;
};

template <class Key, class Transmitter>
class WorldTransformTransmitterUnitBase : public Component {
public:
    Setting<Key> m_Key{"m_Key"};

    void awake() override {
        if (auto* const transmitter = object().template getAbove<Transmitter>()) transmitter->Register(m_Key, object());
        setEnabled(false);
    }
};

}  // namespace game
