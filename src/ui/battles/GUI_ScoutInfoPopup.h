// Shows what the player's scout saw: who is at a place and who helps there, each with the squads, or in a second popup
// with the buffs. A touch on a player folds the rows below.
//     Open<GUI_ScoutInfoPopup>({.detailID = mail.ReferenceID});
#pragma once
#include <set>

#include "ui/battles/ReportRows.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class ScoutReportPopup : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t detailID = 0;  // id in MailDetailContainer
    };
    Bound<UISheet> sheet{"sheet"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param&) override { m_folded.clear(); }
    void OnRefreshed(const Param&, bool opening) override {
        if (opening) sheet->SetViewPositionToItemAt(0);
    }
    virtual ReportPlayer RowOf(const ScoutMemberMailData& player) const;
    virtual std::vector<ReportRow> RowsBelow(const ScoutMemberMailData& player) const = 0;
    PARAM m_param;

private:
    void ShowAll();
    void OnClickPlayer(const ReportPlayer& player);
    std::set<ObjID> m_folded;  // players
};

class GUI_ScoutInfoPopup final : public ScoutReportPopup {
public:
    Bound<UIButtonEx> btnBuffInfo{"btnBuffInfo"};

protected:
    void OnBuilt() override;
    std::vector<ReportRow> RowsBelow(const ScoutMemberMailData& player) const override;
};

class GUI_ScoutReportBuffPopup final : public ScoutReportPopup {
public:
    Bound<UIButtonEx> btnClose{"btnClose"};

protected:
    void OnBuilt() override;
    ReportPlayer RowOf(const ScoutMemberMailData& player) const override;
    std::vector<ReportRow> RowsBelow(const ScoutMemberMailData& player) const override;
};

}  // namespace game
