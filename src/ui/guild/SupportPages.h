// The pages of the support window: help with other members' tasks, resources for one member, and resources for several
// whom the server picks. The pages share the window's button, and each says what it does now. Each choice of the player
// draws the page anew.
#pragma once
#include "core/Enums.h"
#include "ui/controls/CountSelector.h"
#include "ui/guild/GuildRanking.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"

namespace game {
class GUI_GuildSupportWindow;

struct SupportPage {
    struct Action {
        std::string caption, tip;
        bool isUsable = true;
        bool isDone = false;  // for today
    };
    virtual ~SupportPage() = default;
    virtual void Begin() {}  // the player has opened the page
    virtual void Draw() = 0;
    virtual Action Now() const = 0;
    virtual void Act(GUI_GuildSupportWindow& window) = 0;
};

struct SupportWork final : SupportPage {
    struct ItemData {
        std::uint64_t taskID = 0;
        std::int64_t beginTime = 0;
        std::string name = {}, work = {};
        std::uint64_t imageID = 0;
        std::int32_t castleLevel = 0, commanderRank = 0;
        int helpers = 0, maxHelpers = 0;
        std::int64_t saved = 0;  // milliseconds that helpers have saved; only shown for the player's own tasks
        bool isMine = false;
        bool operator==(const ItemData&) const = default;
    };
    struct Side {  // the gauge of a row: one for the player's own tasks, one for others'
        Bound<ProgressBar> progress{"progress"};
        Bound<Label> lbl_SupportCount{"lbl_SupportCount"};
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        PlayerTag player;
        BoundGroup<Side> mine{"go_TimedTask_My"}, others{"go_TimedTask_Other"};
        Bound<Label> lbl_GuildHelpAmount{"go_TimedTask_My/lbl_GuildHelpAmount"};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_TimedTaskTitle{"lbl_TimedTaskTitle"};
        Bound<Sprite> spr_ListBG{"spr_ListBG"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetSupport{"sheetSupport"};

    void Draw() override;
    Action Now() const override;
    void Act(GUI_GuildSupportWindow& window) override;  // helps with all tasks

private:
    std::vector<std::int64_t> m_others;  // tasks that the player can help with
};

struct SupportOne final : SupportPage {
    struct ItemData {
        std::uint64_t userID = 0;
        std::string name = {};
        std::uint64_t imageID = 0;
        std::int32_t castleLevel = 0, commanderRank = 0, depotLevel = 0;
        std::int64_t guildRank = 0, battlePower = 0;
        bool isServed = false, isChosen = false;  // isServed: has got a shipment from the player today
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        PlayerTag player;
        Bound<Sprite> spr_Rank{"spr_Rank"};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_Power{"lbl_Power"}, lbl_Depot{"lbl_Depot"};
        Bound<SceneObject> go_Select{"go_Select"}, go_Dimmed{"go_Dimmed"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_Member{"sheet_Member"};
    Bound<SceneObject> go_Empty{"go_Empty"};
    struct Asset {
        CountSelector count{{.slider = "slider",
                             .minus = "btn_Minus",
                             .plus = "btn_Plus",
                             .input = "input",
                             .sliderFromLeast = true,
                             .sliderRoundsDown = true}};
        Bound<Label> lbl_Count{"lbl_Count"};
    };
    BoundGroups<Asset> assets{"go_Asset", 4};  // food, oil, iron and dollars

    void Choose(const ItemData& member);
    void Begin() override;
    void Draw() override;
    Action Now() const override;
    void Act(GUI_GuildSupportWindow& window) override;

private:
    std::int64_t Capacity() const;  // of the chosen member's depot; 0 without one
    std::int64_t Load() const;      // all chosen resources, in units of the capacity
    std::uint64_t m_chosen = 0;
};

struct SupportSome final : SupportPage {
    static constexpr int kMembers[] = {5, 10, 15, 20};
    Tabs asset{"btn_Assets", nullptr, 4, "rdo_AssetSelect"};
    Tabs members{"btn_memberCount", nullptr, static_cast<int>(std::size(kMembers)), "rdo_MemberCount"};
    CountSelector amount{{.slider = "sld_AssetCount",
                          .minus = "btn_Minus",
                          .plus = "btn_Plus",
                          .input = "inpt_AssetValue",
                          .sliderFromLeast = true,
                          .zeroIsNone = true}};
    Bound<Label> lbl_SliderCount{"lbl_SliderCount"}, lbl_MyPoint{"lbl_MyPoint"};
    Bound<UISheet> sheet_Ranking{"sheet_Ranking"};
    Bound<SceneObject> go_empty{"go_empty"};

    void Begin() override;
    void Draw() override;
    Action Now() const override;
    void Act(GUI_GuildSupportWindow& window) override;
};

}  // namespace game
