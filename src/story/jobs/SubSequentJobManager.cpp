/*
 * Keeps the queue of jobs that are shown to the player one after another. Insert sorts a job in by
 * priority, and Update starts the first one whose conditions hold, provided that none is running.
 * A job that can't run yet keeps its place without blocking those behind it, unless it is one of
 * the hero jobs that hold back others. All state is static: the waiting entries, the entry being
 * run and the handle of its routine.
 */
#include "events/jobs/SubSequentJobManager.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "engine/Log.h"
#include "events/ClientEvents.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/TutorialContainer.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/PopupDisplay.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"

namespace game {

std::vector<std::shared_ptr<SubSequentJobManager::Entry>> SubSequentJobManager::s_waiting;
// Points to the entry that the frame of Invoke keeps alive, and is null between jobs.
const SubSequentJobManager::Entry* SubSequentJobManager::s_current;
engine::RoutineHandle SubSequentJobManager::s_running;

void SubSequentJobManager::Insert(std::shared_ptr<Entry> entry) {
    // Lower values come first, and equal ones keep their order of arrival: with 1, 2, 2, 5
    // waiting, another 2 goes in before the 5.
    const auto behind =
        std::ranges::find_if(s_waiting, [&](const auto& other) { return other->rule.priority > entry->rule.priority; });
    s_waiting.insert(behind, std::move(entry));
}

// Without a scene nothing counts as open.
bool IsAnyOpen(std::initializer_list<std::string_view> displays) {
    const GUIScene* const scene = GUIScene::Instance();
    return scene && std::ranges::any_of(displays, [&](std::string_view id) { return scene->IsDisplayOpened(id); });
}
bool IsPopupOpen() {
    const GUIScene* const scene = GUIScene::Instance();
    return scene && scene->FindDisplay<PopupDisplay>([](const PopupDisplay& popup) { return popup.IsOpened(); });
}

static bool IsMet(unsigned needs) {
    const GUIScene* const scene = GUIScene::Instance();
    const auto stage = [needs](unsigned need, StageType type) { return (needs & need) && GameFlow::IsAt(type); };
    // The two stage needs are alternatives: if both are set, either stage will do. The needs below
    // must all be met.
    if ((needs & kTerritoryOrField) && !stage(kTerritory, StageType::StageTerritory) &&
        !stage(kField, StageType::StageField)) {
        return false;
    }
    if ((needs & kNoPopup) && IsPopupOpen()) return false;
    if ((needs & kNotFullScreen) && scene && scene->FullScreenMode()) return false;
    // Without a scene this need fails, whereas the two above count as met.
    if ((needs & kMainScreen) && !(scene && scene->ShownDefaultMainScreenWindow())) return false;
    if ((needs & kNoTutorial) && TutorialManager::IsPlaying()) return false;
    if ((needs & kNoCutscene) && CutSceneManager::IsRunning()) return false;
    if ((needs & kNoMachineGun) && MachineGunViewManager::IsOpened()) return false;
    if ((needs & kNoSniper) && SniperViewManager::IS_SNIPER_VIEW) return false;
    return !(needs & kForcedTutorialsDone) || User::TutorialContainer().IsCompleteAllForcedTutorial();
}

// Whether the job must wait for a hero. A new hero is shown first; a hero whose pieces are complete is recruited before
// other jobs mention him.
static bool IsHeldBackByHeroes(const std::type_info& job) {
    if (GameFlow::IsAt(StageType::StageBattle)) return false;  // no hero is shown there, and another job may lead home
    const GUIScene* const scene = GUIScene::Instance();
    // While no hero can be recruited, a waiting SubSequentJob_RecuitHero holds back all other
    // jobs.
    if (!User::HeroContainer().canRecruit) {
        return SubSequentJobManager::Waiting<SubSequentJob_RecuitHero>() && job != typeid(SubSequentJob_RecuitHero);
    }
    if (!SubSequentJobManager::Waiting<SubSequentJob_GetHeroPieceHundred>()) return false;
    const bool isOpeningBoxes = scene && scene->IsDisplayOpened("GUI_BoxOpen");
    // Waiting pieces lift the hold, so that they can be shown before the recruiting, but not while
    // boxes are being opened.
    if (SubSequentJobManager::Waiting<SubSequentJob_GetHeroPiece>() && !isOpeningBoxes) return false;
    return job != typeid(SubSequentJob_GetHeroPieceHundred);
}

std::shared_ptr<SubSequentJobManager::Entry> SubSequentJobManager::PopValidJob() {
    // Goes over a copy: erase changes the list, and an IsReady might push jobs of its own.
    for (const std::shared_ptr<Entry>& entry : std::vector(s_waiting)) {
        if (IsHeldBackByHeroes(entry->type) || !IsMet(entry->rule.needs)) continue;
        bool ready = true, failed = true;  // a job whose IsReady fails is dropped, or it would wait for ever
        // If IsReady throws, neither flag is written. Both stay true, so the entry is erased but
        // not returned, and the search goes on with the next.
        engine::guarded([&] { return "the readiness of " + engine::plainName(entry->type); },
                        [&] { ready = entry->IsReady(), failed = false; });
        if (!ready) continue;
        std::erase(s_waiting, entry);
        if (!failed) return entry;
    }
    return nullptr;
}

engine::Routine SubSequentJobManager::Invoke(std::shared_ptr<Entry> entry) {
    // Tied to the routine's frame, so s_current is cleared even if the job is stopped halfway. The
    // entry is a parameter by value, which keeps the job alive after it has left the queue.
    const struct Current {
        explicit Current(const Entry* entry) { s_current = entry; }
        ~Current() { s_current = nullptr; }
    } current(entry.get());
    co_await entry->Run();
}

void SubSequentJobManager::Update(engine::Component& host) {
    if (s_running) return;
    if (const auto entry = PopValidJob()) s_running = host.run(Invoke(entry));
}
// Spares a job whose rule says survivesStages. The waiting jobs stay queued either way.
void SubSequentJobManager::StopCurrentJob() {
    if (s_current && !s_current->rule.survivesStages) s_running.stop();
}
// Stops the running job whatever its rule says, and forgets the waiting ones.
void SubSequentJobManager::Reset() {
    s_running.stop();
    s_waiting.clear();
}

}  // namespace game
