// A value that changes over time or along anything else, smooth from key to key.
#pragma once
#include <string_view>
#include <vector>

namespace engine {

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float in = 0, out = 0;  // slopes on both sides; an infinite one holds the value until the next key
    };
    Curve() = default;
    Curve(float constant) : keys{{0, constant}} {}
    Curve(std::vector<Key> keys) : keys(std::move(keys)) {}

    std::vector<Key> keys;       // by time
    float at(float time) const;  // that of the first or last key outside, 0 without any
};
// In a template's file a number, or keys: [[0, 0], [0.5, 2], [1, 0, -4, -4]].
bool readSetting(Curve& curve, std::string_view text);

}  // namespace engine
