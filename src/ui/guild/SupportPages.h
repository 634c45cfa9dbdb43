// The pages of the support window: help with the work of others, resources for one of them, and for some whom the
// server picks. They share the window's button, and each says what it does now. What the player chooses draws a page
// anew.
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
    virtual void Begin() {}  // the player turns to it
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
        std::int64_t saved = 0;  // milliseconds, of the player's own
        bool isMine = false;
        bool operator==(const ItemData&) const = default;
    };
    struct Side {  // of his own work, and of others'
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
    void Act(GUI_GuildSupportWindow& window) override;  // helps all

private:
    std::vector<std::int64_t> m_others;  // tasks that he can help
};

struct SupportOne final : SupportPage {
    struct ItemData {
        std::uint64_t userID = 0;
        std::string name = {};
        std::uint64_t imageID = 0;
        std::int32_t castleLevel = 0, commanderRank = 0, depotLevel = 0;
        std::int64_t guildRank = 0, battlePower = 0;
        bool isServed = false, isChosen = false;  // today, by the player; by him now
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
    std::int64_t Capacity() const;  // of his depot; 0 while nobody is chosen
    std::int64_t Load() const;      // all that is chosen, in its units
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
