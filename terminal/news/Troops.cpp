#include <map>
#include <optional>

#include "core/text/Format.h"
#include "data/shown/ContentLook.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/NetGame.h"
#include "terminal/news/News.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {

class SoldierNews final : public News {
public:
    void Update(const Listener& player) override {
        if (!player.isAtHome) return m_soldiers.clear();
        std::map<std::uint64_t, std::int64_t> soldiers;  // in squads and in reserve: moving between them is no news
        for (const auto& [id, unit] : User::UnitContainer().Repository()) soldiers[id.ContentID()] += unit->Count;
        for (const auto& [id, squad] : User::SquadContainer().Repository()) {
            for (const auto& [content, count] : squad->Units) soldiers[content] += count;
        }
        const auto before = std::exchange(m_soldiers, soldiers);
        for (const auto& [content, count] : soldiers) {
            const auto known = before.find(content);
            const std::int64_t more = count - (known == before.end() ? 0 : known->second);
            if (!before.empty() && more > 0)
                player.tell(*Format(Said("New troops: {1} {0}."), more, OneLine(Util::GetNameFrom(ObjID(content)))));
        }
    }

private:
    std::map<std::uint64_t, std::int64_t> m_soldiers;  // by their kind
};

class MissileNews final : public News {  // the game only lights up the building of the missiles
public:
    void Update(const Listener& player) override {
        const auto center = HasData() ? User::BuildingContainer().MissileCenter() : nullptr;
        if (!center) return m_count.reset();
        const std::int64_t count = center->HaveMissileCount();
        if (std::exchange(m_count, count).value_or(count) < count)
            player.tell(*Format(Said("Your missile is ready. You have {0} now."), count));
    }

private:
    std::optional<std::int64_t> m_count;  // none: not known yet
};

class FactoryNews final : public News {  // the factory's window closes when the order is ready
public:
    void Update(const Listener& player) override {
        const GUIScene* const scene = GUIScene::Instance();
        const auto* const factory = scene ? scene->GetDisplay<GUI_UnitProductWindow>() : nullptr;
        const bool isOpen = factory && factory->IsOpened(), isWorking = factory && factory->IsWorking();
        if (!std::exchange(m_isWorking, isOpen && isWorking) || !factory || isOpen || isWorking) return;
        player.whyClosed = *Format(Said("{0}: the order is ready, and the window has closed."), factory->MainTitle());
        player.tell(player.whyClosed);
    }

private:
    bool m_isWorking = false;  // an order was being made while the window was open
};

static bool s_haveOtherTroops = false;  // the server has chosen troops for squads that are to be sent
static void HearAnswer(ePACKET_ID answer, const void*, const IPACKET_ERROR* error) {
    s_haveOtherTroops |= !error && answer == ePACKET_ID::GS_SQUAD_AUTO_ACK;
}
class SquadNews final : public News {
public:
    void Update(const Listener& player) override {
        NetGame::Instance().AddPostPacketReceiver(HearAnswer, NetGame::ePacketReceiverPriority::UILevel);
        if (std::exchange(s_haveOtherTroops, false))
            player.tell(Said("Troops have just been chosen for your squads. \"Change troops\" gives them others."));
    }
};

extern const std::vector<NewsMaker> kTroopsNews = {Make<SquadNews>, Make<SoldierNews>, Make<MissileNews>,
                                                   Make<FactoryNews>};

}  // namespace game
