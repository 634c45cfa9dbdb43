// Plays the whole game along the ways in journey.txt, whose first lines explain them. Each touch must bring something,
// all that the player has must still be there when he comes back, and a bad connection must not keep him from anything.
#include <cstdlib>
#include <fstream>
#include <map>
#include <regex>

#include "app/Road.h"
#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/text/Text.h"
#include "engine/Clock.h"
#include "engine/Threads.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "peer/Clock.h"

namespace game {
namespace {

struct Step {
    int line = 0;
    std::string touch;
    std::vector<std::string> read = {};  // what he must read then
};
struct Way {
    std::string name;
    std::vector<Step> steps = {};
};
void PrintTo(const Way& way, std::ostream* out) {
    *out << way.name;
}

std::string Source(const char* file) {
    return std::filesystem::canonical("/proc/self/exe").parent_path().parent_path().parent_path() / file;
}
constexpr const char* kJourney = "tests/terminal/journey.txt";

std::vector<Way> Ways() {
    std::vector<Way> ways;
    std::ifstream file(Source(kJourney));
    int number = 0;
    for (std::string text; std::getline(file, text);) {
        ++number;
        const std::string_view line = Trim(text);
        if (line.empty() || line.starts_with('#')) continue;
        if (line.starts_with("== ")) {
            ways.push_back({std::string(line.substr(3))});
            continue;
        }
        const std::size_t arrow = line.find("=>");
        std::vector<Step>& steps = ways.back().steps;
        if (arrow != 0) steps.push_back({number, std::string(Trim(line.substr(0, arrow)))});
        if (arrow != line.npos) steps.back().read.emplace_back(Trim(line.substr(arrow + 2)));
    }
    return ways;
}

// What the text view says when a touch has done nothing.
std::vector<std::string> Complaints() {
    std::vector<std::string> all = {"can't be touched now",
                                    "First leave this window",
                                    "It costs more by now",
                                    "Not so soon after",
                                    "Nothing came of",
                                    "Nothing has the number",
                                    "That window closes by itself",
                                    "The server refuses this",
                                    "There is no such thing here",
                                    "Which one?",
                                    "You can't reach it",
                                    "You have something else in front of you",
                                    "by now. Touch it once more",
                                    "isn't possible here",
                                    "\nstuck "};
    std::ifstream reasons(Source("terminal/words/reasons.txt"));
    for (std::string line; std::getline(reasons, line);) {
        const std::size_t begin = line.find(": ") + 2, end = line.find(" = ");
        if (!line.starts_with('#') && end != line.npos)
            all.push_back("\n         " + line.substr(begin, end - begin) + "\n");
    }
    return all;
}
// Names of texts and controls, which are only for developers, and places where a word or a colour is missing.
const std::regex kBareName(
    R"(\b([A-Z]+_[A-Z0-9_]+|[a-z]+[A-Z]\w*|([A-Z][a-z]+){4,}|(btn|lbl|sheet)_\w+|nan|inf)\b|\{\d|<color|\[[0-9a-f]{6}\])");

// Lines of the client's log that are no faults.
constexpr const char* kUsual[] = {
    // of each start
    "Change Stage",
    "Changing Stage",
    "Check File",
    "ConnectToAuth",
    "Corvane",
    "MonoSingletonRoot",
    "Patch ",
    "Resigt ALL",
    "Starting Game",
    "Web RequestOperation",
    "pack ",
    // pictures, scenes and sounds that the sample data doesn't have
    "/map/battle/.bytes",
    "CLIENT_UNIT_PREFAB has no unit",
    "Can't find kind",
    "Can't load",
    "Cannot Find EmojiTexture",
    "Couldn't resolve host name",
    "LoadBattleMapInfo",
    "StageData == null",
    "is not found",
    "no picture of the commander",
    // an empty squad stays empty
    "Unregister Squad aborted",
};

// The servers use the client's clock, and keep what the player does in a new folder.
peer::GameServer::Settings Servers() {
    peer::GoBy(&engine::wallClock);
    std::string folder = testing::TempDir() + "/journey-XXXXXX";
    if (!::mkdtemp(folder.data())) throw std::runtime_error("no folder for the servers");
    return {.folder = folder, .refuses = true};
}

struct Player : Road, testing::WithParamInterface<Way> {
    Player() : Road(Servers()) {
        terminal->Press("details");  // switches them off again
        EXPECT_TRUE(ComesHome()) << seen;
        engine::takeLog();
    }

    // A frame in which only the player and the time go on: all others have finished their work.
    void Pass() {
        constexpr double kFrame = 0.1, kNews = 0.3;  // seconds
        if (frame().realTime > m_newsAt + kNews) {
            m_newsAt = frame().realTime;
            letOthersRest();  // otherwise it would depend on the machine what they tell first
            peer::SayThatTimePassed();
        }
        stepAlone(kFrame);
        terminal->Update();
    }
    void Read(double seconds) {
        for (const double end = frame().realTime + seconds; frame().realTime < end;) Pass();
    }
    template <class Ready>
    bool Until(const Ready& ready) {
        constexpr double kPatience = 100;  // seconds
        for (const double end = frame().realTime + kPatience; !ready(); Pass()) {
            if (frame().realTime > end) return false;
        }
        return true;
    }
    bool ComesHome() {
        return Until([this] {
            if (terminal->Offers("Play as a guest")) terminal->Press("Play as a guest");
            return terminal->IsAtHome();
        });
    }

    std::string Does(const Step& step) {  // returns what is wrong, if anything
        const std::string_view touch = step.touch;
        if (touch == "?") return "This is in front of you.";
        const bool isWritten = touch.starts_with('"'), isPause = touch.starts_with('.');
        if (!isWritten && !isPause && !Until([&] { return terminal->Offers(touch); })) return "Nothing is called so.";
        if (const std::string fault = Fault(); !fault.empty()) return "Before this touch: " + fault;
        if (isPause) {
            Read(static_cast<double>(touch.size()));
        } else {
            seen = "\n";
            m_read = step.read;
            terminal->Press(isWritten ? touch.substr(1, touch.size() - 2) : touch);
        }
        for (const std::string& text : step.read) {
            if (!Until([&] { return seen.find(text) != seen.npos; })) return "He never reads \"" + text + "\".";
        }
        return "";
    }
    std::string Fault() {  // in what he has read since the last touch, or in the log
        static const std::vector<std::string> complaints = Complaints();
        for (const std::string& each : complaints) {
            const std::string_view words = Trim(each);
            const auto isIt = [&](const std::string& text) { return text.find(words) != text.npos; };
            if (seen.find(each) != seen.npos && std::ranges::none_of(m_read, isIt)) return std::string(words);
        }
        if (std::smatch name; std::regex_search(seen, name, kBareName)) return "a bare name, " + name.str();
        for (const std::string& line : engine::takeLog()) {
            const auto isIn = [&](const char* usual) { return line.find(usual) != line.npos; };
            if (std::ranges::none_of(kUsual, isIn)) return "the log says " + line;
        }
        return "";
    }
    // The server closes the connection. The client connects anew, and the player goes on where he was.
    bool LosesTheConnection() {
        if (!game.Faults().Add("close-after:GS_USER_PING_REQ")) return false;
        const auto isIn = [] { return NetGame::Instance().IsConnected() && RuntimeData::NetDataStateInfo.GameStarted; };
        if (!Until([] { return !NetGame::Instance().IsConnected(); }) || !Until(isIn)) return false;
        Read(3);
        // Each login offers this again until he has taken it.
        if (seen.find("window   A gift for watching") != seen.npos && terminal->Offers("Close")) {
            terminal->Press("Close");
            Read(1);
        }
        return true;
    }
    void Report(int line, const std::string& fault) {
        const std::string before = std::exchange(seen, {});
        terminal->Press("look");
        Read(2);
        ADD_FAILURE_AT(kJourney, line) << fault << "\n\nSince the last touch:" << before << "\nNow:" << seen;
    }

    static std::map<std::string, std::int64_t> Holdings() {
        std::map<std::string, std::int64_t> all;
        for (const auto& [id, point] : User::ResourcePointContainer().Repository())
            all[EnumText(point->Kind())] += point->Count;
        for (const auto& [id, item] : User::InventoryContainer().Repository())
            all["item " + std::to_string(item->Kind())] += item->Count();
        for (const auto& [id, unit] : User::UnitContainer().Repository())
            all["unit " + std::to_string(unit->KIND())] += unit->Count;
        return all;
    }

private:
    double m_newsAt = 0;
    std::vector<std::string> m_read;  // what the last touch should bring
};

TEST_P(Player, GetsOn) {
    const std::vector<Step>& steps = GetParam().steps;
    for (const Step& step : steps) {
        if (const std::string fault = Does(step); !fault.empty()) return Report(step.line, fault);
    }
    const auto comesBack = [](const auto& march) { return march->FieldTaskState == EnumFieldTaskState::ComebackHome; };
    // Marches on their way home would bring something while he is away.
    Until([&] { return std::ranges::none_of(Field::FieldTaskContainer().GetMyData(), comesBack); });
    Read(2);
    if (const std::string fault = Fault(); !fault.empty()) return Report(steps.back().line, fault);
    auto before = Holdings();
    StageManager::RebootSystem();
    Read(1);
    ASSERT_TRUE(ComesHome()) << seen;
    auto after = Holdings();
    for (const auto& [name, count] : before) after.try_emplace(name, 0);
    for (const auto& [name, count] : after) EXPECT_EQ(before[name], count) << name << " has changed while he was away";
}
// The same ways, with the connection lost after each touch.
TEST_P(Player, GetsOnOverABadLine) {
    for (const Step& step : GetParam().steps) {
        if (const std::string fault = Does(step); !fault.empty()) return Report(step.line, fault);
        if (!LosesTheConnection()) return Report(step.line, "The client doesn't connect again.");
    }
}
INSTANTIATE_TEST_SUITE_P(Journey, Player, testing::ValuesIn(Ways()), [](const auto& way) { return way.param.name; });

}  // namespace
}  // namespace game
