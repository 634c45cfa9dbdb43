// Types a story onto its label letter by letter, with a cursor that blinks behind it.
//     co_await writer->Type("It was <speed0.2>dark<delay1>. [ff0000]Very dark.[-]");
// A colour applies to all text before its [-]. A speed, in seconds for each letter, lasts until the next one.
#pragma once
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class TypingWriter final : public Component {
public:
    Setting<float> defaultSpeed{"defaultSpeed", 1};

    Routine Type(std::string text);
    void Clear();

    void update() override;

private:
    Bound<Label> TargetLabel{""};
    std::string m_typed, m_color;  // "[ff0000]" of the stretch that is being typed
    double m_begin = -1;           // when typing began; below 0: no text
};

}  // namespace game
