#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "app/StageManager.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_COMMANDER_POINT.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Device.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "platform/shop/PaymentManager.h"
#include "terminal/Screen.h"
#include "terminal/news/News.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/player/GUI_CommanderTacticsWindow.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"

namespace game {

// When the player has learned a tactic that makes another one possible, the window closes, and the other one only
// lights up.
class TacticNews final : public News {
public:
    void Update(const Listener& player) override {
        const GUIScene* const scene = GUIScene::Instance();
        const auto* const tactics = scene ? scene->GetDisplay<GUI_CommanderTacticsWindow>() : nullptr;
        if (!tactics || !tactics->IsOpened()) return m_locked.clear();
        const bool isLearning = Windows::IsOpen("GUI_TacticsCategoryPopup");
        for (const TechNode* const tactic : tactics->tree.sheet->GetAllItemDatas<TechNode>()) {
            if (isLearning && !tactic->canLearn) m_locked.insert(tactic->kind);
            if (!isLearning && tactic->canLearn && m_locked.contains(tactic->kind))
                player.tell(*Format(Said("{0}: you can learn this now, too, and the window has closed."),
                                    OneLine(tactic->name)));
        }
        if (!isLearning) m_locked.clear();
    }

private:
    std::set<std::uint64_t> m_locked;  // tactics that couldn't be learned while its window was open
};

class MissionNews final : public News {  // secret missions: only the place where the heroes left shows their return
public:
    void Update(const Listener& player) override {
        if (!HasData()) return;
        const auto missions = User::UnitMissionContainer().GetUnitMissions();
        const auto isOver = [](const auto& mission) { return mission->State() == EnumMissionState::MissionCompleted; };
        const auto over = std::ranges::count_if(missions, isOver);
        if (std::exchange(m_player, User::ObjID()) != User::ObjID()) m_over = 0;
        if (over > std::exchange(m_over, over))
            player.tell(Said("Heroes are back from a secret mission. \"Operation center\" has what they bring."));
    }

private:
    ObjID m_player;
    std::ptrdiff_t m_over = 0;  // his finished missions whose reward waits
};

static bool IsPlaying() {
    return StageManager::IsInGame() && RuntimeData::NetDataStateInfo.GameStarted;
}
static std::string NameOfItem(const ObjID& item) {
    const bool isPiece = item.Category() == EnumCategory::Equipment;
    const std::string piece = isPiece ? Util::GetEquipmentName(static_cast<std::int64_t>(item.KIND())) : "";
    return OneLine(piece.empty() ? Util::GetNameFrom(item) : piece);
}
class ItemNews final : public News {  // many touches bring items without a word
public:
    void Update(const Listener& player) override {
        if (!IsPlaying()) return m_items.reset();
        std::map<std::uint64_t, std::int64_t> items;
        for (const auto& [id, item] : User::InventoryContainer().Repository())
            items[id.ContentID()] += item->ServerCount;
        for (const auto& [id, piece] : User::EquipInventoryContainer().Repository()) {
            if (piece->IsCommanderEquip) ++items[id.ContentID()];  // equipment of heroes comes along with them
        }
        auto before = std::exchange(m_items, items).value_or(items);
        for (const auto& [content, count] : items) {
            const std::int64_t more = count - before[content];
            if (more > 0) player.tell(*Format(Said("For your bag: {0} {1}"), NameOfItem(ObjID(content)), more));
        }
        for (const auto& [content, count] : before) {  // nothing else tells what an item has taught the player
            const auto* const row = COMMON_ITEM_INFO::Instance().GetTABLE(ObjID::GetKIND(content));
            if (items[content] < count && row && row->Type == EnumItemType::STATICBUFF)
                player.tell(OneLine(InventoryContainer::GetItemName(ObjID(content)) + ": " +
                                    InventoryContainer::GetItemNameDesc(ObjID(content))));
        }
    }

private:
    std::optional<std::map<std::uint64_t, std::int64_t>> m_items;  // by kind; none: not known yet
};

static std::int64_t ExperienceBetween(int level, int next) {  // each level begins at 0 again
    std::int64_t all = 0;
    for (; level < next; ++level) {
        const auto* const row = COMMON_COMMANDER_INFO::Instance().GetTABLE(level);
        all += row ? row->ExperiencePointMAX : 0;
    }
    return all;
}
class SupplyNews final : public News {  // rewards, such as those of missions, only fly to their counters
public:
    void Update(const Listener& player) override {
        if (!IsPlaying()) {
            m_enteredAt = engine::frame().realTime;
            return m_supplies.reset();
        }
        const int level = User::UserLevel(), levelBefore = std::exchange(m_level, level);
        std::string gain = GainOfGems();
        std::map<std::uint64_t, std::int64_t> supplies;
        for (const auto& [id, resource] : User::ResourcePointContainer().Repository()) {
            if (resource->Kind() == EnumResourcePoint::VIPPoint) continue;  // these points begin anew with each level
            supplies[id] = resource->Count;
            std::int64_t more = m_supplies ? resource->Count - (*m_supplies)[id] : 0;
            if (m_supplies && resource->Kind() == EnumResourcePoint::CommanderExperiencePoint)
                more += ExperienceBetween(levelBefore, level);
            const std::string name = more > 0 ? OneLine(Util::GetNameFrom(resource->Kind())) : "";
            const bool comesBack =
                COMMON_COMMANDER_POINT::Instance().GetTABLE(static_cast<std::int64_t>(resource->Kind()));
            if (name.empty() || comesBack) continue;  // nobody sees these points, or they grow with time
            if (player.Reads(InOwnWriting(name + " +" + Util::WholeAmount(more)))) continue;  // the game has told it
            gain += *Format("{0}{1} {2}", gain.empty() ? "" : ", ", name, Util::WholeAmount(more));
        }
        m_supplies = std::move(supplies);
        if (!gain.empty()) player.tell(*Format(Said("You get {0}"), gain));
    }

private:
    std::string GainOfGems() {          // the web tells the gems, later than the rest
        constexpr double kComing = 10;  // seconds in which the gems of the last commander may still be known
        const std::int64_t gems = PaymentManager::CurCoin(), before = std::exchange(m_gems, gems);
        const bool isHis = before > 0 && engine::frame().realTime > m_enteredAt + kComing;
        return isHis && gems > before ? Said("Gems") + " " + Util::WholeAmount(gems - before) : "";
    }
    std::optional<std::map<std::uint64_t, std::int64_t>> m_supplies;  // none: not known yet
    std::int64_t m_gems = 0;
    int m_level = 0;         // the commander's
    double m_enteredAt = 0;  // when the player entered the game
};

class MailNews final : public News {  // such as how a fight has ended; older mails come as the player scrolls on
public:
    void Update(const Listener& player) override {
        if (!player.isAtHome) return;
        for (const auto& [id, mail] : User::MailContainer().Repository()) {
            if (mail->BeginTime < 0 || mail->BeginTime > RealTimer::kLastMS / 1000) continue;  // the list omits it, too
            const bool isNew = -RealTimer::GetTimeSpanFrom(mail->BeginTime * 1000) < 10s;
            if (!isNew || !m_told.insert(id).second) continue;
            const std::string name = OneLine(mail->GetTitle()), about = OneLine(mail->GetSubTitle());
            player.tell(*Format(Said("New in your mail: {0}"), about.empty() ? name : name + " | " + about));
        }
    }

private:
    std::set<std::uint64_t> m_told;
};

class PageNews final : public News {  // web pages that the game opens
public:
    void Update(const Listener& player) override {
        const std::string opened = std::exchange(engine::device().openedAddress, {});
        if (!opened.empty()) player.tell(*Format(Said("Your phone opens {0}"), OneLine(opened)));
    }
};

extern const std::vector<NewsMaker> kPlayerNews = {Make<PageNews>, Make<TacticNews>, Make<MissionNews>,
                                                   Make<ItemNews>, Make<SupplyNews>, Make<MailNews>};

}  // namespace game
