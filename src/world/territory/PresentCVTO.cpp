/*
 * Shows the guild's gifts as up to five crates and plays a truck or an airdrop when one is
 * delivered. CountCrates() turns the number of gifts into a number of crates, and ShowPile()
 * applies it. While a delivery scene plays, refreshes leave the pile alone, so the new gift
 * doesn't appear early; the scene's own event then calls OnArrived(), which updates it.
 */
#include <array>

#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_GUILD_GIFT_INFO.h"
#include "engine/Named.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/MyGuild.h"
#include "world/sound/SoundManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/TerritoryCutSceneManager.h"

namespace game {

// Where gifts of the guild pile up: the more, the larger the pile.
class PresentCVTO final : public BuildingCVTO {
public:
    BoundList<SceneObject> list_present_root{"present", 5};

    void awake() override {
        BuildingCVTO::awake();
        namespace ID = GameEvent::ID;
        Hear(this, &PresentCVTO::Deliver);
        Hear(this, &PresentCVTO::OnGift,
             {ID::DATA_BASE_INFO_GUILD_GIFT, ID::UPDATE_DATA_BASE_INFO_GUILD_GIFTBOX,
              ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
        HearAtOnce(this, &PresentCVTO::OnArrived, {ID::CUTSCENE_REFRESH_GUILD_GFITS});
    }
    void OnClick() override {
        TakeTap();
        // Without a guild or any crate there is nothing to open, so the tap only brings the view
        // up to date.
        if (!MyGuild::Exists() || CountCrates() == 0) return Refresh();
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_GUILD);
        Windows::Open("GUI_GuildGiftWindow");
    }

protected:
    bool IsOwned() const override { return false; }
    void AddNotice(HUDNoticeInfo& notice) const override {
        const bool hasGifts = MyGuild::Exists() && GuildManager::GetNewMarkCount_Gift() > 0;
        if (hasGifts) notice.Offer({HUDNoticePriority::Normal, eWorldObjectOrder::RecieveGuildGift});
    }
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        RefreshNotice(true);
        // A player without a guild gets the pile updated even during a scene: the count is 0 then,
        // and all crates are hidden.
        if (!IsGiftComing() || !MyGuild::Exists()) ShowPile();
    }

private:
    static bool IsGiftComing() {
        return TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftTruck) ||
               TerritoryCutSceneManager::IsPlaying(TerritoryScene::GuildGiftAirdrop);
    }
    void ShowPile() {
        constexpr const char* kCrates[] = {"territory_prop_box_a", "territory_prop_box_a", "territory_prop_box_b",
                                           "territory_prop_box_b", "territory_prop_box_c"};
        const std::size_t wanted = CountCrates();
        for (std::size_t i = 0; i < list_present_root.size(); ++i) {
            SceneObject& place = *list_present_root[i];
            // A crate is made the first time its place is needed and then kept; later changes only
            // switch the place on or off. The list of places, kCrates and the sizes in
            // CountCrates() all have five entries and must stay in step.
            if (i < wanted && place.children().empty()) MakeModel(GamePath::eAssetType::TERRITORY, kCrates[i], place);
            place.setActive(i < wanted);
        }
    }
    static std::size_t CountCrates() {
        using Table = COMMON_GUILD_GIFT_INFO;
        if (!MyGuild::Exists()) return 0;
        const std::array sizes{Table::GIFT_SIZE_1, Table::GIFT_SIZE_2, Table::GIFT_SIZE_3, Table::GIFT_SIZE_4,
                               Table::GIFT_SIZE_5};
        const std::int64_t gifts = GuildManager::GetNewMarkCount_Gift();
        std::size_t crates = 0;
        while (gifts > 0 && crates < sizes.size() && gifts >= sizes[crates]) ++crates;
        return crates;
    }
    void Deliver(const DATA_BASE_INFO_GUILD_GIFT& event) {
        const auto& gift = event.data;
        // Scenes are played only once the territory is entered and for a gift that can be
        // received. A gift without a row, or with another DirectKind, arrives without a scene.
        if (!IsEntered() || !gift || !gift->CanReceive()) return;
        constexpr int kAirdrop = 1, kTruck = 2;
        const auto* const row =
            COMMON_GUILD_GIFT_INFO::Instance().GetTABLE(static_cast<std::int64_t>(gift->MyObjID.KIND()), gift->value);
        if (row && row->DirectKind == kTruck) TerritoryCutSceneManager::Play(TerritoryScene::GuildGiftTruck);
        if (row && row->DirectKind == kAirdrop) TerritoryCutSceneManager::Play(TerritoryScene::GuildGiftAirdrop);
    }
    void OnGift() {  // a gift that is on its way is added when it arrives
        if (!IsGiftComing()) Refresh();
    }
    void OnArrived() {  // the gift's scene is still playing
        // Called directly because OnRefresh() skips the pile while the scene plays; Refresh() then
        // sees to the rest, such as the notice.
        ShowPile();
        Refresh();
    }
};

static const Named<PresentCVTO> s_named;

}  // namespace game
