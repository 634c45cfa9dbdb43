// Jobs that show rewards and invitations; see SubSequentJobManager.h.
#pragma once
#include "core/ObjID.h"
#include "events/jobs/SubSequentJobManager.h"

namespace game {

// Vectors of these types may be declared as members while the types are incomplete, but code that
// creates, copies or destroys such a job needs the full definitions.
struct AttendanceToShow;
struct UserEventBannerInfo;

struct SubSequentJob_RewardItem {
    // Like the other rules in this header, it leaves survivesStages false, so a stage change ends
    // the job while it runs.
    static constexpr JobRule Rule{SubSequentPriority::RewardItem, kTerritoryOrField};
    std::vector<ObjID> RewardItems;
    bool bWaitEndDirector = false;  // wait until all items have flown
    float fWaitEndDirectorTime = 0;
    engine::Routine Run() const;
};
struct SubSequentJob_SecretOperationReward {
    static constexpr JobRule Rule{SubSequentPriority::SecretOperationReward, kTerritoryOrField};
    std::uint64_t nKIND = 0;  // the operation
    std::vector<ObjID> listReward, bonusRewards, listJoinUnit;
    engine::Routine Run() const;
};
struct SubSequentJob_SecretSafeFirstGet {
    static constexpr JobRule Rule{SubSequentPriority::SecretSafeFirstGet, kTerritoryOrField | kNoPopup};
    engine::Routine Run() const;
};
struct SubSequentJob_GrittingCard {
    static constexpr JobRule Rule{SubSequentPriority::GrittingCard, kTerritoryOrField | kForcedTutorialsDone};
    std::int64_t Kind = 0;
    engine::Routine Run() const;
};
struct SubSequentJob_Attendance {  // closes all windows, so it waits until the player is done with them
    static constexpr JobRule Rule{SubSequentPriority::Attendance, kTerritoryOrField | kNotFullScreen | kNoPopup |
                                                                      kMainScreen | kNoSpecialView | kNoCutscene};
    // One job can carry several runs, so more can be added to a waiting job instead of pushing
    // another.
    std::vector<AttendanceToShow> runs;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_Advertise {
    // Without kField, the job keeps waiting while the player is on the field map.
    static constexpr JobRule Rule{SubSequentPriority::Advertise,
                                  kTerritory | kNotFullScreen | kNoSpecialView | kNoCutscene};
    EnumAdvertiseType AdvertiseType{};
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_EventNotice {
    static constexpr JobRule Rule{SubSequentPriority::EventNotice, kTerritoryOrField | kNotFullScreen | kNoTutorial |
                                                                       kForcedTutorialsDone | kNoMachineGun};
    std::vector<UserEventBannerInfo> banners;
    bool isForcesOpen = false;
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_LimitedShop {
    static constexpr JobRule Rule{SubSequentPriority::LimitedShop,
                                  kTerritoryOrField | kNoTutorial | kForcedTutorialsDone | kNoSpecialView};
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_S1Shop {
    // Neither kTerritory nor kField is set, so the job can begin in any stage.
    static constexpr JobRule Rule{SubSequentPriority::S1Shop, kNotFullScreen | kNoSpecialView};
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_ShopFlashSale {
    // kNoSpecialView covers both the machine gun and the sniper view, so either one holds the sale
    // back.
    static constexpr JobRule Rule{SubSequentPriority::ShopFlashSale,
                                  kTerritoryOrField | kNoTutorial | kForcedTutorialsDone | kNoPopup | kNoSpecialView};
    EnumUserShopFlashSaleGroup eGroup{};
    std::int64_t MainProductKIND = 0;  // the product shown first
    float Interval = 0;                // seconds until the popup opens
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_ShopToastMessage {
    // Its priority is among the last, so nearly all other kinds of waiting jobs come before it. An
    // open popup doesn't hold it back by itself, as kNoPopup isn't set.
    static constexpr JobRule Rule{SubSequentPriority::ShopToastMessage, kTerritory | kMainScreen};
    engine::Routine Run() const;
};
struct SubSequentJob_MissionEventProduction {  // shows how to get the achievements' hero sooner
    // A cutscene is the one thing the flags wait for; the stage, popups and full-screen windows
    // don't matter to them. Further conditions belong in IsReady.
    static constexpr JobRule Rule{SubSequentPriority::MissionEventProduction, kNoCutscene};
    // A length of time, not a point in time like fShowTime in SubSequentJob_BattleIntervention.
    double fDelay = 0;  // seconds
    bool IsReady() const;
    engine::Routine Run() const;
};
struct SubSequentJob_ShowReview {
    // There is no IsReady here, so these flags alone decide when the job may begin.
    static constexpr JobRule Rule{SubSequentPriority::ShowReview, kTerritoryOrField | kForcedTutorialsDone};
    int Step = 0;
    engine::Routine Run() const;
};
struct SubSequentjob_VVIPnotice {
    // Names kNoMachineGun rather than kNoSpecialView, so the flags don't exclude the sniper view.
    static constexpr JobRule Rule{SubSequentPriority::VVIPNotice,
                                  kTerritory | kNoTutorial | kNotFullScreen | kForcedTutorialsDone | kNoMachineGun};
    int UserGrade = 0;
    bool IsReady() const;
    engine::Routine Run() const;
};

}  // namespace game
