/*
 * Checks the order in which waiting jobs run, which of them hold others back, and what a stage
 * change or a reset ends. Each test job adds its letter to a shared string when it starts and the
 * capital when it ends, so "Ad" means that a ended and then d began. A job lasts until its popup
 * is closed, which leaves its end to the test. A host component updates the manager every frame,
 * and the tests push jobs, step some frames and compare the letters.
 */
#include <gtest/gtest.h>

#include "app/StageManager.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "events/jobs/HeroJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "ui/GuiFixture.h"
#include "ui/system/Closed.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace {

std::string s_told;

struct GUI_JobPopup : PopupDisplay {};
const Named<GUI_JobPopup> s_popup;

template <SubSequentPriority Priority, unsigned Needs = 0, bool Survives = false>
struct TestJob {
    static constexpr JobRule Rule{Priority, Needs, Survives};
    char name = '?';
    Routine Run() const {
        // Lives in the routine's own frame, so its destructor also runs when the routine is
        // destroyed while it still waits for the popup.
        const struct Told {
            char name;
            explicit Told(char name) : name(name) { s_told += name; }
            ~Told() { s_told += static_cast<char>(std::toupper(name)); }  // however the job ends
        } told(name);
        co_await Closed(Open<GUI_JobPopup>());
    }
};
using FirstJob = TestJob<SubSequentPriority::Attendance>;
using LastJob = TestJob<SubSequentPriority::HarborEvent>;
using LastingJob = TestJob<SubSequentPriority::RecuitHero, 0, true>;
// Its exception must cost only the job itself: it leaves the queue, and the others go on.
struct BrokenJob : LastJob {
    static constexpr JobRule Rule{SubSequentPriority::None};
    bool IsReady() const { throw std::runtime_error("test"); }
};
struct LateJob : FirstJob {
    // Static, so it holds for every LateJob and outlives a test, which therefore has to set it
    // before the first push.
    static inline bool isReady;
    bool IsReady() const { return isReady; }
};

struct Jobs : GuiFixture {
    struct Host : Component {
        void update() override { SubSequentJobManager::Update(*this); }
    };
    Jobs() {
        s_told.clear();
        (new SceneObject("host"))->add<Host>();
    }
    // Hands the letters over and empties the string, so each call tells only what is new. Four
    // frames are enough for one job to end and the next to begin.
    std::string Step(int frames = 4) {
        while (frames--) step();
        return std::exchange(s_told, {});
    }
    std::string Close() {
        scene->GetDisplay<GUI_JobPopup>()->Close();
        return Step();
    }
};

// While a runs, b, c and d queue up. FirstJob's d passes the two older ones, and b comes before c
// because it was pushed earlier. Waiting gives the older of the two, so it is b that is renamed to
// e.
TEST_F(Jobs, ComeOneAfterTheOtherByImportanceThenAge) {
    SubSequentJobManager::Push(LastJob{'a'});
    EXPECT_EQ(Step(), "a");
    SubSequentJobManager::Push(LastJob{'b'});
    SubSequentJobManager::Push(LastJob{'c'});
    SubSequentJobManager::Push(FirstJob{'d'});
    EXPECT_TRUE(SubSequentJobManager::IsCurrentJob<LastJob>());
    EXPECT_EQ(SubSequentJobManager::AllWaiting<LastJob>().size(), 2U);
    EXPECT_EQ(Step(), "");  // the running job holds all others back
    EXPECT_EQ(Close(), "Ad");
    SubSequentJobManager::Waiting<LastJob>()->name = 'e';  // a waiting job can be changed
    EXPECT_EQ(Close(), "De");
    EXPECT_EQ(Close(), "Ec");
    EXPECT_EQ(Close(), "C");
    EXPECT_FALSE(SubSequentJobManager::IsCurrentJob<LastJob>());
}

TEST_F(Jobs, OneThatIsNotReadyHoldsBackNobody) {
    LateJob::isReady = false;
    SubSequentJobManager::Push(LateJob{'l'});
    SubSequentJobManager::Push(BrokenJob{'x'});
    SubSequentJobManager::Push(TestJob<SubSequentPriority::None, kTerritory>{'t'});
    SubSequentJobManager::Push(LastJob{'a'});
    EXPECT_EQ(Step(), "a");
    EXPECT_FALSE(SubSequentJobManager::Waiting<BrokenJob>());
    LateJob::isReady = true;
    EXPECT_EQ(Close(), "Al");
}

// The first stop ends a, and b takes its place. The second leaves b running, since its rule lets
// it survive, and so c has to wait. Reset ends even b and empties the queue, so c never starts.
TEST_F(Jobs, AStageChangeEndsThoseThatBelongToTheStage) {
    SubSequentJobManager::Push(FirstJob{'a'});
    SubSequentJobManager::Push(LastingJob{'b'});
    EXPECT_EQ(Step(), "a");
    SubSequentJobManager::StopCurrentJob();
    EXPECT_EQ(Step(), "Ab");
    SubSequentJobManager::StopCurrentJob();
    SubSequentJobManager::Push(FirstJob{'c'});
    EXPECT_EQ(Step(), "");
    SubSequentJobManager::Reset();
    EXPECT_EQ(Step(), "B");
    EXPECT_FALSE(SubSequentJobManager::Waiting<FirstJob>());
}

TEST_F(Jobs, WaitForTheirSurroundings) {
    Ref<GUI_JobPopup> popup = Open<GUI_JobPopup>();
    SubSequentJobManager::Push(TestJob<SubSequentPriority::Advertise, kNoPopup>{'p'});
    EXPECT_EQ(Step(), "");
    popup->Close();
    EXPECT_EQ(Step(), "p");
}

TEST_F(Jobs, ThePieceThatCompletesAHeroGoesFirst) {
    SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{});  // waits for the home base or the field map
    // Held back by the job above although that one isn't running; it starts once a GetHeroPiece
    // job has been queued too.
    SubSequentJobManager::Push(FirstJob{'a'});
    EXPECT_EQ(Step(), "");
    SubSequentJobManager::Push(SubSequentJob_GetHeroPiece{});
    EXPECT_EQ(Step(), "a");
}

}  // namespace
}  // namespace game
