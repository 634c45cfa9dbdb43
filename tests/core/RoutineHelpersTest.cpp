/*
 * Runs task groups, single jobs, named states and a hand-driven state machine on the engine's
 * simulated clock. The routines append letters and marks to one shared string, so a single
 * comparison proves what ran, in which order and how often. Time moves when a test calls pass or
 * step, and the fixture clears the string before a test and resets the engine after it.
 */
#include <gtest/gtest.h>

#include "core/jobs/CoFSM.h"
#include "core/jobs/NextCoState.h"
#include "core/jobs/SingleJobManager.h"
#include "core/jobs/TaskManager.h"
#include "engine/Test.h"

namespace {
using namespace game;
using engine::nextFrame, engine::Routine, engine::seconds, engine::step;

std::string s_heard;

struct RoutineHelpers : testing::Test {
    void SetUp() override { s_heard.clear(); }
    void TearDown() override { engine::reset(); }
    // Takes the engine's whole log, so lines read by one call are gone for the next, even when the
    // match came early.
    static bool Logged(std::string_view text) {
        for (const std::string& line : engine::takeLog()) {
            if (line.find(text) != line.npos) return true;
        }
        return false;
    }
};

template <char Name>
struct Task : TaskBase {
    // Kept per task class, not per object, so a test can set it without having the task in hand; a
    // run uses up the first letter after its wait.
    static inline std::string troubles;  // one for each run: x throws, f fails
    Routine Execute(Ptr<ITaskParam>, bool& succeeded) override {
        s_heard += Name;
        co_await seconds(1);
        s_heard += '.';
        if (troubles.empty()) co_return;
        const char trouble = troubles.front();
        troubles.erase(0, 1);
        if (trouble == 'x') throw std::runtime_error("broken");
        succeeded = false;
    }
};
using A = Task<'a'>;
using B = Task<'b'>;
using C = Task<'c'>;

TEST_F(RoutineHelpers, TasksWaitForThoseTheyDependOn) {
    TaskGroup& group = TaskManager::Instance().MakeTaskGroup("load");
    group.AddTask<C>({typeid(A), typeid(B)});
    group.AddTask<A>();
    group.AddTask<B>();
    EXPECT_FALSE(group.AddTask<B>());
    group.Play([] { s_heard += '!'; });
    group.Play([] { s_heard += '!'; });  // starts over, so nothing runs twice
    engine::pass(2.5);
    // The second Play drops the first runs of A and B after their letters, hence abab but two
    // dots. C was added first yet starts at 1 s, when both are done, and ends at 2 s.
    EXPECT_EQ(s_heard, "abab..c.!");
    EXPECT_EQ(group.CompleteTaskCount(), 3);
    EXPECT_TRUE(TaskManager::Instance().IsTaskCompleted(typeid(C)));

    s_heard.clear();
    TaskGroup& next = TaskManager::Instance().MakeTaskGroup("load");
    EXPECT_FALSE(TaskManager::Instance().IsTaskCompleted(typeid(C)));
    next.AddTask<C>();
    next.AddTask<B>({typeid(A)});
    next.AddTask<A>();
    // In sequence the tasks follow the order they were added in: B runs before A although it names
    // A as what it depends on.
    next.Play({}, EnumTaskOrderType::Sequential);
    engine::pass(4);
    EXPECT_EQ(s_heard, "c.b.a.");
}

TEST_F(RoutineHelpers, FailedTasksStayUntilTheySucceed) {
    TaskGroup& group = TaskManager::Instance().MakeTaskGroup("load");
    // The first run throws, the second reports failure, and the third finds the string used up and
    // succeeds.
    A::troubles = "xf";
    group.AddTask<A>();
    group.Play([] { s_heard += '!'; });
    for (int i = 0; i < 2; ++i) {
        engine::pass(1.5);
        EXPECT_TRUE(Logged(", Elapsed: 1000ms</b>"));
        EXPECT_FALSE(group.IsAllCompleted());
        EXPECT_TRUE(group.RestartTask(typeid(A)));
    }
    engine::pass(1.5);
    EXPECT_EQ(s_heard, "a.a.a.!");
    EXPECT_FALSE(group.RestartTask(typeid(A)));
}

struct Job : SingleJob {
    int runs = 0;
    bool again = false, broken = false;
    Routine OnExecute(Ptr<JobParams>) override {
        s_heard += std::to_string(++runs);
        StartCoroutine(Tick());
        co_await seconds(1);
        if (broken) throw std::runtime_error("broken");
    }
    void OnExit() override {
        s_heard += SingleJobManager::Instance().HasJob<Job>() ? "exit" : "late";
        // The exchange clears the flag before starting over, so the job restarts once and not
        // again at the end of the new run.
        if (std::exchange(again, false)) SingleJobManager::Instance().Execute<Job>();
    }
    static Routine Tick() {
        for (;;) {
            co_await seconds(0.6);
            s_heard += '.';
        }
    }
};

TEST_F(RoutineHelpers, OneJobOfAClassRunsAtATime) {
    auto& jobs = SingleJobManager::Instance();
    jobs.Execute<Job>();
    engine::pass(0.9);
    jobs.Execute<Job>();  // the same job starts over
    engine::pass(0.9);
    // The second run starts at 0.9 s and ticks at 1.5 s. The ticks of the first would have come at
    // 1.2 and 1.8 s, so one dot after the 2 shows they were stopped.
    EXPECT_EQ(s_heard, "1.2.");
    jobs.FindJob<Job>()->again = true;
    engine::pass(0.2);
    EXPECT_TRUE(jobs.HasJob<Job>()) << "the end of the second run must not stop the third";
    engine::pass(1);
    EXPECT_EQ(s_heard, "1.2.exit3.exit");
    EXPECT_FALSE(jobs.HasJob<Job>());

    s_heard.clear();
    jobs.Execute<Job>();
    jobs.StopJob<Job>();
    jobs.Execute<Job>();
    jobs.FindJob<Job>()->broken = true;
    engine::pass(3);
    // StopJob leaves no exit behind, and the next Execute makes a new object whose count starts at
    // 1 again. The failed run skips OnExit too, and its ticking ends with it at 1 s.
    EXPECT_EQ(s_heard, "11.");
    EXPECT_FALSE(jobs.HasJob<Job>()) << "one that failed isn't running any more";
    EXPECT_TRUE(Logged("broken"));
}

struct Monster : engine::Component {
    static void describe(engine::Class<Monster>& c) {
        c.with(CoStates{{"Idle", StateRoutine<&Monster::Idle>}, {"Move", StateRoutine<&Monster::Move>}});
    }

private:
    Routine Idle() {
        s_heard += "idle ";
        co_await nextFrame();
        NextCoState(*this, "Move");
    }
    Routine Move() {
        s_heard += "move ";
        co_return;
    }
};
struct Boss : Monster {};

TEST_F(RoutineHelpers, StatesAreRoutinesFoundByName) {
    auto& boss = (new engine::SceneObject("boss"))->add<Boss>();
    NextCoState(boss, "Idle");
    step();
    EXPECT_EQ(s_heard, "idle move ");
    EXPECT_FALSE(NextCoState(boss, "NotReady"));
    EXPECT_TRUE(Logged("Method (NotReady) not found."));
}

template <char Name>
struct State : CoState {
    Ptr<CoState> next;
    void OnStart() override {
        s_heard += Name;
        SetCoUpdater(Run());
    }
    void OnClear() override { s_heard += '-'; }
    Routine Run() {
        co_await CFSM::WaitForSec(0.2);
        s_heard += '.';
        if (next) SetNextState(next);
        co_await nextFrame();
    }
};

TEST_F(RoutineHelpers, StateMachinesAdvanceTheirStatesByHand) {
    CoFSM machine(true);
    const auto first = std::make_shared<State<'a'>>();
    const auto second = std::make_shared<State<'b'>>();
    first->next = second;
    EXPECT_EQ(machine.MainStateName(), "null");
    EXPECT_TRUE(machine.AddState(first));
    EXPECT_FALSE(machine.AddState(std::make_shared<State<'a'>>()));
    const auto update = [&](int times) {
        for (int i = 0; i < times; ++i) {
            step(0.1);
            machine.UpdateCoState();
        }
        return std::exchange(s_heard, {});
    };
    EXPECT_EQ(update(3), "a");
    // Within one update the first state ends its wait, names its successor and is cleared, and the
    // second starts.
    EXPECT_EQ(update(1), ".-b");
    machine.enable = false;
    EXPECT_EQ(update(9), "");
    machine.enable = true;
    EXPECT_EQ(update(4), ".-") << "a successor is cleared too";
    EXPECT_TRUE(machine.RemoveState(typeid(State<'b'>)));
    EXPECT_EQ(machine.CountStates(), 0);
}

}  // namespace
