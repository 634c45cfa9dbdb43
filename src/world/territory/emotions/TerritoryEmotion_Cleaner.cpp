// A crew that cleans the display of the home base, rests, and cleans it again.
#include <algorithm>

#include "core/math/Random.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/player/Requirements.h"
#include "net/RuntimeData.h"
#include "world/territory/PuppetLine.h"
#include "world/territory/WOViewTerritory.h"
#include "world/territory/emotions/EmotionScene.h"

namespace game {

// One endless routine switches between work and rest. Each phase shows its own scenes and lets
// their soldiers speak now and then. The conditions are checked between cycles, so a running phase
// is played to its end even if they change.
class TerritoryEmotion_Cleaner final : public WOViewTerritory {
    using Crew = COMMON_TERRITORY_EMOTION::tagCLEANERTABLE;
    enum Phase { Working = 1, Resting = 2 };  // kinds of TALKBOXTABLE

public:
    ObjID OID() const override { return {}; }

protected:
    void OnRefresh() override {
        // A refresh leaves a running cycle alone, so the crew doesn't start over.
        if (!m_cycle) m_cycle = run(Cycle());
    }

private:
    static const Crew* Wanted() {
        constexpr int kDisplay = 1;
        const Crew* const crew = COMMON_TERRITORY_EMOTION::Instance().GetCLEANERTABLE(kDisplay);
        return crew && !RuntimeData::IsInAwayServer() && Util::VerifyRequirements(crew->Requirement) ? crew : nullptr;
    }
    Routine Cycle() {
        // The wait in the loop's head also follows a continue, so each round gives up at least one
        // frame.
        for (;; co_await nextFrame()) {
            const Crew* const crew = Wanted();
            if (!crew) {
                co_await seconds(1);
                continue;
            }
            // DelayTime counts from the start of the work, not from its end. With a LifeTime of 30
            // and a DelayTime of 100 the crew works 30 seconds and rests 70. If DelayTime is not
            // longer than LifeTime, there is no rest.
            const double end = frame().time + crew->DelayTime;
            co_await Show(Working, *crew, frame().time + crew->LifeTime);
            if (frame().time < end) co_await Show(Resting, *crew, end);
        }
    }
    Routine Show(Phase phase, const Crew& crew, double end) {
        std::vector<Ref<Cutscene>> scenes;
        for (const std::string_view asset : phase == Working ? crew.AssetName : crew.DelayTimeAssetName) {
            // Names without "cutscene" in them are no scenes and are left out.
            if (asset.find("cutscene") == std::string_view::npos) continue;
            Cutscene& scene = MakeEmotionScene(asset, object());
            scene.speed = crew.PlaySpeed;
            scene.play({}, 0.1f);
            scenes.emplace_back(scene);
        }
        const auto* const talk = COMMON_TERRITORY_EMOTION::Instance().GetTALKBOXTABLE(phase);
        // No new line begins after this time, though the scenes go on until end.
        const double lastLine = frame().time + crew.TalkBoxTime;
        // With an OffsetTime of 5 and a TalkBoxTime of 12, lines begin just after 5 and 10
        // seconds, if the first is over by then. Without talk data the phase still lasts its full
        // time.
        for (double next = frame().time + (talk ? talk->OffsetTime : 0); frame().time < end; co_await nextFrame()) {
            if (!talk || scenes.empty() || frame().time <= next || frame().time > lastLine || m_line.IsSaid()) continue;
            Say(scenes, *talk);
            next = frame().time + talk->OffsetTime;
        }
        m_line.End();
        // The scenes of this phase must go before those of the next are made in the same place.
        DestroyChildrenAll(object());
    }
    void Say(const std::vector<Ref<Cutscene>>& scenes, const COMMON_TERRITORY_EMOTION::tagTALKBOXTABLE& talk) {
        std::size_t speaker = RandomBelow(scenes.size());
        // Of three scenes, a second pick of 2 becomes 0. With a single scene the same one speaks
        // again.
        if (speaker == m_lastSpeaker) speaker = (speaker + 1) % scenes.size();  // not the same one twice
        m_lastSpeaker = speaker;
        SceneObject* const soldier =
            scenes[speaker] ? FindChildRecursive(&scenes[speaker]->object(), "soldier_cleaner") : nullptr;
        if (!soldier || talk.TextKeyList.empty()) return;
        m_line.Say(*soldier, ObjID(EnumCategory::Puppet, 100 + speaker),
                   Util::Text(talk.TextKeyList[RandomBelow(talk.TextKeyList.size())]), talk.LifeTime);
    }

    // Tells OnRefresh() whether the routine is already running.
    RoutineHandle m_cycle;
    PuppetLine m_line;
    std::size_t m_lastSpeaker = 0;
};

static const Named<TerritoryEmotion_Cleaner> s_named;

}  // namespace game
