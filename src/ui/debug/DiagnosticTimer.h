// Measures how long a part of the program runs and, if asked, which textures it leaves behind. The result is logged at
// the end of the scope, once developers have switched on the profiler.
//     const DiagnosticTimer timer("StageField", DiagnosticTimer::Textures::Compared);
#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "engine/Clock.h"

namespace game {

class DiagnosticTimer {
public:
    enum class Textures { Ignored, Compared };
    explicit DiagnosticTimer(std::string title, Textures textures = Textures::Ignored);
    ~DiagnosticTimer();
    DiagnosticTimer(const DiagnosticTimer&) = delete;
    std::string Report() const;  // lists the textures, the largest first

private:
    struct Size {
        std::string name;
        std::uint32_t id = 0;
        std::int64_t bytes = 0;
    };
    using Inventory = std::map<const void*, Size>;
    static Inventory Take();

    std::string m_title;
    Textures m_textures;
    engine::Stopwatch m_watch;
    Inventory m_before;
};

}  // namespace game
