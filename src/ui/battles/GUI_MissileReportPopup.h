// Reports the missiles that the player has fired, and those fired at the player's base: the shots by opponent, and what
// each has cost.
#pragma once
#include "ui/battles/AwayReport.h"
#include "ui/buttons/UIButtonEx.h"

namespace game {

class GUI_MissileReportPopup final : public AwayReportPopup {
public:
    struct Title {
        std::uint64_t report = 0;
        std::string name;  // with the guild
        std::int32_t level = 0;
        std::int64_t time = 0;
        bool operator==(const Title&) const = default;
    };
    struct Shot {
        std::uint64_t report = 0;
        int index = 0;  // of the shot in its report
        bool isAtPlayer = false, hasHit = false;
        std::int64_t missile = 0, hero = 0;  // hero: the one that was hit
        std::vector<ObjID> lostUnits;
        bool operator==(const Shot&) const = default;
    };
    class TitleBlock final : public UISheetBlock<Title> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock_Title";
        Bound<Label> m_lblName{"m_lblName"}, m_lblTime{"m_lblTime"}, lblLevelUI{"lblLevelUI"};
        Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};

    protected:
        void OnUpdatedBlock(const Title& title) override;
    };
    class ShotBlock final : public UISheetBlock<Shot> {
    public:
        static constexpr const char* OBJECTID = "Sheetblock_Sub";
        static constexpr int SLOT_COUNT = 5;
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblName{"m_lblName"}, lblLevelUI{"lblLevelUI"};
        Bound<Sprite> m_sprPortrait{"m_sprPortrait"}, sprLevelUIBG{"sprLevelUIBG"};
        BoundGroups<LostUnit> slots{"slot", SLOT_COUNT};

    protected:
        void OnUpdatedBlock(const Shot& shot) override;
    };
    Bound<UISheet> m_Sheet{"m_Sheet"};
    Bound<UIButtonEx> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void Forget() const override;

private:
    void ShowAll();
};

}  // namespace game
