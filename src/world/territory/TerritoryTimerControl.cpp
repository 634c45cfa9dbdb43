#include "engine/Bound.h"
#include "engine/Named.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

// Digits that stand in the home base, each drawn with a part of one texture.
class TerritoryTimerControl final : public Component {
public:
    Setting<std::string> numbers{"numbers", "000000"};
    Links<Renderer> digits{"digits"};  // from left to right, with the colons between them

    void update() override {
        constexpr int kColon = 10;
        std::size_t next = 0;
        for (const Ref<Renderer>& digit : digits) {
            if (!digit) continue;
            if (digit->object().name.find("colon") != std::string::npos) {
                digit->properties["_TexIndex"] = kColon;
            } else if (next < numbers->size()) {
                digit->properties["_TexIndex"] = numbers->at(next++) - '0';
            }
        }
    }
};
static const Named<TerritoryTimerControl> s_named;

}  // namespace game
