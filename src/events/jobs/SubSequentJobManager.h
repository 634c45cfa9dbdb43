// Queues what is to be shown to the player, and shows one thing after the other, the most important first.
//
// A job is a plain struct with its rule, its data, and the routine that shows it, which is defined in story/jobs/. The
// job is over when the routine ends.
//     struct SubSequentJob_GrittingCard {
//         static constexpr JobRule Rule{SubSequentPriority::GrittingCard, kTerritoryOrField | kForcedTutorialsDone};
//         std::int64_t Kind = 0;
//         engine::Routine Run() const;  // co_await Closed(Open<GUI_SpecialItemPopup>({.KIND = Kind}));
//     };
//     SubSequentJobManager::Push(SubSequentJob_GrittingCard{kind});
// A job that needs more than the flags can say has a `bool IsReady() const`, which is asked in each frame. A waiting
// job can still be changed, so that several changes are shown as one:
//     if (auto* job = SubSequentJobManager::Waiting<SubSequentJob_RankUp>()) job->n_Curr = rank;
#pragma once
#include <initializer_list>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/Component.h"

namespace game {

// Jobs with a smaller value come first.
enum class SubSequentPriority {
    None,
    PlayingTutorialJobBlock,
    FreeTutorialStart,
    Attendance,
    Advertise,
    S1Shop,
    HornerLevelUp,
    RecuitHero,
    TriggerCutScene,
    SecretOperationReward,
    SecretSafeFirstGet,
    UnlockDistrict,
    SectorUnlockBattle,
    MissonFirstCutScene,
    BuildingUnlock,
    BuildingUpgradeComplete,
    RewardItem,
    NpcNotice,
    MissionGuideTalk,
    MissionEventProduction,
    GetHeroPiece,
    GetHeroPieceHundred,
    GachaResult,
    FieldLockRegionOpen,
    FieldCameraMove,
    ShowReview,
    ChapterMissionAddStart,
    ChapterMissionStart,
    GrowthGuide,
    CommanderRankUp,
    MonsterFirstKill,
    EventNotice,
    VVIPNotice,
    DTBFirstKill,
    CommanderLevelUp,
    HeroGradeUp,
    ReadyToUnlockPoint,
    ShopFlashSale,
    LimitedShop,
    ShiledNotice,
    BattleIntervention,
    HeroLevelUPNoti,
    SquadOutpostUnlock,
    BattlePowerUp,
    SiegeWarWin,
    GrittingCard,
    ShopToastMessage,
    MachineGunMode,
    HarborEvent,
    NanoModeActive
};

// Conditions for a job to begin. No job begins while a stage is still being entered.
enum JobNeeds : unsigned {
    kTerritory = 1,
    kField = 2,
    kTerritoryOrField = kTerritory | kField,  // one of the two; without either flag, any stage will do
    kNoPopup = 4,
    kNotFullScreen = 8,
    kMainScreen = 16,  // the main screen's own windows are open
    kForcedTutorialsDone = 32,
    kNoTutorial = 64,
    kNoCutscene = 128,
    kNoMachineGun = 256,
    kNoSniper = 512,
    kNoSpecialView = kNoMachineGun | kNoSniper,
};
struct JobRule {
    SubSequentPriority priority;
    unsigned needs = 0;
    bool survivesStages = false;  // false: a stage change ends the running job
};

// For a job's IsReady: whether one of these windows is open.
bool IsAnyOpen(std::initializer_list<std::string_view> displays);
bool IsPopupOpen();

class SubSequentJobManager {
public:
    template <class Job>
    static void Push(Job job) {
        Insert(std::make_shared<EntryOf<Job>>(std::move(job)));
    }
    // The waiting jobs of exactly this class, in the order in which they will come. The running job isn't among them.
    template <class Job>
    static std::vector<Job*> AllWaiting() {
        std::vector<Job*> found;
        for (const std::shared_ptr<Entry>& entry : s_waiting) {
            if (entry->type == typeid(Job)) found.push_back(static_cast<Job*>(entry->Itself()));
        }
        return found;
    }
    template <class Job>
    static Job* Waiting() {  // the first of them, or null
        const std::vector<Job*> all = AllWaiting<Job>();
        return all.empty() ? nullptr : all.front();
    }
    template <class Job>
    static bool IsCurrentJob() {
        return s_current && s_current->type == typeid(Job);
    }

    static void Update(engine::Component& host);  // in each frame of a stage; the host runs the job's routine
    static void StopCurrentJob();                 // when the stage changes
    static void Reset();

private:
    struct Entry {
        Entry(const std::type_info& type, JobRule rule) : type(type), rule(rule) {}
        virtual ~Entry() = default;
        virtual bool IsReady() const = 0;
        virtual engine::Routine Run() const = 0;
        virtual void* Itself() = 0;  // the job; void, since its members' types may be incomplete for the caller
        const std::type_info& type;
        JobRule rule;
    };
    template <class Job>
    struct EntryOf final : Entry {
        explicit EntryOf(Job pushed) : Entry(typeid(Job), Job::Rule), job(std::move(pushed)) {
            if constexpr (requires { job.ePriority; }) rule.priority = job.ePriority;  // a job may bring its own
        }
        bool IsReady() const override {
            if constexpr (requires { job.IsReady(); }) {
                return job.IsReady();
            } else {
                return true;
            }
        }
        engine::Routine Run() const override { return job.Run(); }
        void* Itself() override { return &job; }
        Job job;
    };

    static void Insert(std::shared_ptr<Entry> entry);
    static std::shared_ptr<Entry> PopValidJob();
    static engine::Routine Invoke(std::shared_ptr<Entry> entry);

    static std::vector<std::shared_ptr<Entry>> s_waiting;  // by priority, then as they came
    static const Entry* s_current;
    static engine::RoutineHandle s_running;
};

}  // namespace game
