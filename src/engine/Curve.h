// A value that changes smoothly from key to key, over time or along anything else.
#pragma once
#include <string_view>
#include <vector>

namespace engine {

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float in = 0, out = 0;  // slopes before and after the key; an infinite one holds the value until the next key
    };
    Curve() = default;
    Curve(float constant) : keys{{0, constant}} {}
    Curve(std::vector<Key> keys) : keys(std::move(keys)) {}

    std::vector<Key> keys;       // sorted by time
    float at(float time) const;  // before the first and after the last key, the value of that key; 0 without keys
};
// In a template's file, a curve is a number or a list of keys: [[0, 0], [0.5, 2], [1, 0, -4, -4]].
bool readSetting(Curve& curve, std::string_view text);

}  // namespace engine
