// A wheel of prizes that the player shoots at, once or five times, for gems or for free. Prizes are already in the
// player's bag when they fly: once the wheel has stopped, or as soon as the player leaves.
#pragma once
#include "engine/Animator.h"
#include "ui/controls/RollingText.h"
#include "ui/events/EventPage.h"
#include "world/effects/KeptEffect.h"

namespace game {
struct PriceTexts;
struct PackageShopData;
struct UI_ROULETTE_PURCHASE_NOTICE;

class EventRoulettePage final : public EventPage {
public:
    struct Prize {
        std::size_t place = 0;
        ObjID reward;
        std::size_t hits = 0;
        bool isWon = false;  // hit, and the wheel has stopped
        bool operator==(const Prize&) const = default;
    };
    class Block : public UISheetBlock<Prize> {
    public:
        static constexpr const char* OBJECTID = "go_RouletteList";
        Bound<Label> lbl_Count{"lbl_Count"}, lbl_Amount{"lbl_Amount"};
        Bound<Sprite> spr_Image{"spr_Image"};
        Bound<Button> btn_RouletteDetail{"btn_RouletteDetail"};
        BoundList<SceneObject> go_BulletHoles{"go_BulletHoles", 5};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_RouletteDetail); }
        void OnUpdatedBlock(const Prize& prize) override;

    private:
        KeptEffect m_choice;
    };
    struct SpinButton {
        Bound<UIButtonEx> button{""};
        Bound<Label> lbl_Gem{"lbl_Gem"};
        Bound<SceneObject> discount{"discount"};  // in place of the plain price
        Bound<Label> lbl_DiscountGem{"discount/lbl_DiscountGem"}, lbl_OriginGem{"discount/lbl_OriginGem"};
        Bound<Label> lbl_DiscountRate{"discount/lbl_DiscountRate"};
        void ShowPrice(const PriceTexts& price) const;
    };

    Bound<Sprite> tex_Character{"tex_Character"};
    Bound<Label> lbl_MainTitle{"lbl_MainTitle"}, lbl_MainDesc{"lbl_MainDesc"}, lbl_RemainTime{"lbl_RemainTime"};
    Bound<Label> lbl_CurGem{"lbl_CurGem"}, lbl_RouletteLimitCount{"lbl_RouletteLimitCount"};
    Bound<Label> lbl_advertise{"pnl_advertise/lbl_advertise"};
    Bound<RollingText> rolling{"pnl_advertise/lbl_advertise"};
    Bound<UIButtonEx> btn_GotoGemShop{"btn_GotoGemShop"}, btn_GotoWebSite{"btn_GotoWebSite"};
    Bound<UIButtonEx> btn_PackageDetail{"btn_PackageDetail"};  // for the hero whose piece is the first prize
    Bound<UIButtonEx> btn_SpinFree{"btn_SpinFree"};
    BoundGroup<SpinButton> single{"btn_SpinSingle"}, multiple{"btn_SpinMultiple"};
    Bound<UISheet> wheel{"sheet_Roulette"};
    Bound<Animator> go_Wheel{"go_Wheel"}, go_Gun{"go_Gun"};
    Bound<SceneObject> go_Dimmed{"go_Dimmed"};  // shown while the wheel turns

    Bound<UIButtonEx> btn_BonusReward{"btn_BonusReward"};  // opens the rewards for the points of all spins
    Bound<Animator> ani_BonusReward{"btn_BonusReward"};
    Bound<Label> lbl_BonusRewardPoint{"btn_BonusReward/lbl_BonusRewardPoint"};
    Bound<SceneObject> go_NewBonusReward{"btn_BonusReward/go_NewBonusReward"};
    Bound<Label> lbl_NewBonusReward{"btn_BonusReward/go_NewBonusReward/lbl_NewBonusReward"};

    void Bind(GUIDisplay& window) override;
    void Hide() override;
    void Tick() override;

protected:
    void Draw(bool isChosen) override;

private:
    int Group() const { return static_cast<int>(Event().id.DatabaseID()); }
    std::vector<ObjID> Prizes() const;
    std::int64_t HeroOfFirstPrize() const;  // 0: the prize isn't a hero's piece
    bool IsTurning() const { return go_Dimmed->activeSelf(); }
    void ShowWheel();
    void ShowButtons();
    void ShowBonus();

    void OnSpin(const Ptr<PackageShopData>& package);
    void OnWon(const UI_ROULETTE_PURCHASE_NOTICE& won);
    Routine Spin();
    void Rest();
    void LetFly(bool immediately);
    void LeaveFor(const std::function<bool()>& open);
    void OnClickHero();

    int m_points = 0;           // points that the last spin brings
    std::vector<ObjID> m_hits;  // prizes that the last spin has hit
    std::vector<ObjID> m_owed;  // prizes that were won but not shown yet
    bool m_hasStopped = false;  // the wheel has stopped since the last spin
    RoutineHandle m_spin;
    DateTime m_asked;  // when the shop was last asked for new roulettes, since this one is over
};

}  // namespace game
