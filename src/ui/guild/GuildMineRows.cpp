/*
 * Builds the rows of the gem mine page from the guild's mines and writes them to the widgets of
 * their blocks. ShowGuildMines puts the income, the summed buffs and the harvest first, then a
 * title and rows of mines for each kind, and passes all of it to the sheet as one list of
 * variants. Each row type has its own block class, whose OnUpdatedBlock gets the row. Without
 * mines the list is empty.
 */
#include "ui/guild/GuildMineRows.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <variant>

#include "core/Overloaded.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/BuffText.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildGemMineContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/controls/Controls.h"
#include "ui/tooltips/ToolTip.h"

namespace game {
using Mines = std::vector<Ptr<const GuildGemMineObj>>;

// Adds up buffs with the same effect, under the title of the first one.
static std::vector<MineGains> SumBuffs(const Mines& mines) {
    // The sum for one effect: buff is the first one found and gives the title, percent grows with
    // each further buff.
    struct Sum {
        EnumCategory effect;
        const IQDTBuff* buff;
        double percent;
    };
    std::vector<Sum> sums;
    for (const auto& mine : mines) {
        // A mine whose position isn't in the table adds no buffs.
        const auto* const place = FIELD_CASE_JAM_MINE_INFO::GetPOSITION(mine->PositionKIND);
        if (!place) continue;
        for (const ObjID& id : place->Buff) {
            const IQDTBuff* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(id);
            // A missing buff gets an empty ID, so the next line skips it together with buffs that
            // have no property to show.
            const ObjID shown = buff ? BuffContents::GetShownProperty(*buff) : ObjID();
            if (shown.IsEmpty()) continue;
            // The value is in hundredths of a percent: 250 becomes 2.5. The sign is dropped, so
            // -250 also counts as 2.5 and is shown with a plus.
            const double percent = std::abs(static_cast<double>(ObjIDAnalyzer::GetPropertyValue(shown)) * 0.01);
            // Searching a vector keeps the effects in the order in which they were first found,
            // which is also the order of the rows.
            const auto known = std::ranges::find(sums, shown.Category(), &Sum::effect);
            if (known == sums.end()) {
                sums.push_back({shown.Category(), buff, percent});
            } else {
                known->percent += percent;
            }
        }
    }
    std::vector<MineGains> rows;
    for (const Sum& sum : sums) {
        // Starts a new row when there is none or the last one is full: five effects give rows of
        // 2, 2 and 1. No row is ever left empty, and the sheet's key relies on that when it reads
        // the first gain.
        if (rows.empty() || rows.back().gains.size() == 2) rows.emplace_back();
        rows.back().gains.push_back({Util::BuffTitleString(sum.buff), *Format("+{0:0.##}%", sum.percent)});
    }
    return rows;
}

void ShowGuildMines(UISheet& sheet) {
    const Mines all = MyGuild::GuildGemMineContainer().FindAll([](const GuildGemMineObj&) { return true; });
    std::vector<std::variant<MineIncome, MineGains, MineHarvest, MineTitle, MineRow>> rows;
    if (!all.empty()) {
        rows.emplace_back(MineIncome{MyGuild::GuildGemMineContainer().GetMaxGainForHour()});
        for (MineGains& gains : SumBuffs(all)) rows.emplace_back(std::move(gains));
        rows.emplace_back(MineHarvest{
            std::ssize(all), User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildGemMineDailyHarvest)});
    }
    // Grouped by kind, with the highest kind first because of std::greater. Within a kind the
    // mines keep the order of `all`.
    std::map<std::int64_t, Mines, std::greater<>> kinds;
    for (const auto& mine : all) {
        const auto* const place = FIELD_CASE_JAM_MINE_INFO::GetPOSITION(mine->PositionKIND);
        if (place) kinds[static_cast<std::int64_t>(place->MineID.KIND())].push_back(mine);
    }
    for (const auto& [kind, mines] : kinds) {
        const auto* const look = FIELD_CASE_JAM_MINE_INFO::GetTABLE(kind);
        if (!look) continue;
        rows.emplace_back(MineTitle{kind, look->Name});
        // Cuts the mines of a kind into rows of at most kMost: 16 mines give rows that start at 0,
        // 7 and 14 and hold 7, 7 and 2. The std::min keeps the end of the last row inside the
        // vector.
        for (std::size_t first = 0; first < mines.size(); first += MineRow::kMost) {
            const auto end =
                mines.begin() + static_cast<std::ptrdiff_t>(std::min(first + MineRow::kMost, mines.size()));
            rows.emplace_back(MineRow{kind,
                                      static_cast<int>(first),
                                      look->SpritePortraitKey,
                                      {mines.begin() + static_cast<std::ptrdiff_t>(first), end}});
        }
    }
    // One overload for each row type of the variant. Rows of gains differ by their first title;
    // rows of mines need the number besides the kind, since a kind can fill several rows.
    const Overloaded key{[](const MineIncome&) { return 0; },
                         [](const MineGains& row) { return row.gains.front().title; },
                         [](const MineHarvest&) { return 0; }, [](const MineTitle& title) { return title.kind; },
                         [](const MineRow& row) { return std::pair(row.kind, row.number); }};
    sheet.ShowItems<MineIncomeBlock, MineGainsBlock, MineHarvestBlock, MineTitleBlock, MineRowBlock>(std::move(rows),
                                                                                                     key);
}

void MineIncomeBlock::OnUpdatedBlock(const MineIncome& income) {
    lbl_GetDollar->text = std::to_string(income.perHour) + "/h";
}
void MineGainsBlock::OnUpdatedBlock(const MineGains& row) {
    // Goes over the widgets, not the gains, so that the second half gets hidden when the row has
    // only one gain.
    for (std::size_t i = 0; i < halves.size(); ++i) {
        Show(halves[i].root, i < row.gains.size());
        if (i >= row.gains.size()) continue;
        halves[i].lbl_Buff->text = row.gains[i].title;
        halves[i].lbl_BuffNumber->text = row.gains[i].value;
    }
}

void MineHarvestBlock::OnInitialized() {
    btn_DailyHarvestInfo->onClick.add({this, &MineHarvestBlock::Explain});
}
void MineHarvestBlock::OnUpdatedBlock(const MineHarvest& harvest) {
    lbl_HaveTitle->text = Util::TextFormat("E_UI_GUILD_JEM_MINE_05", harvest.mines);
    const std::int64_t most = FIELD_CASE_JAM_MINE_INFO::USER_MAX_HARVEST();
    // The amount taken is capped for display: 12 taken with a limit of 10 reads 10/10.
    lbl_GatherNumber->text = *Format("{0}/{1}", std::min(most, harvest.taken), most);
}
void MineHarvestBlock::Explain() {
    const std::int64_t rate = BuffValue::CEIL(BuffValue::BPToPCT(FIELD_CASE_JAM_MINE_INFO::USER_GAIN_RATE()));
    const std::int32_t most = FIELD_CASE_JAM_MINE_INFO::USER_MAX_HARVEST();
    const SceneObject& button = btn_DailyHarvestInfo->object();
    // The tip is moved by half the button's height, or not at all if the object has no widget. The
    // cast comes before the division, so a height of 35 gives 17.5.
    const auto* const widget = button.get<Widget>();
    Util::OpenToolTip(Util::Text("GUILD_UI_BUILDING_GUILDJEM"),
                      Util::TextFormat("GUILD_GUILDJEM_HELP_DESC", rate, most, most),
                      {.position = Vec2(button.position()) - Vec2(0.05f, 0),
                       .positionOffset = {0, widget ? static_cast<float>(widget->height) / 2 : 0},
                       .direction = Util::TIP_DIRECTION::RIGHT});
}

void MineTitleBlock::OnUpdatedBlock(const MineTitle& title) {
    lbl_MineKind->text = Util::Text(title.nameKey);
}
void MineRowBlock::OnInitialized() {
    // The index counts within the row. Added to the row's number it gives the mine's place in its
    // kind: index 3 in the row with number 7 is mine 10, counted from 0.
    for (std::size_t i = 0; i < mines.size(); ++i) NotifyOnClick(mines[i].button, static_cast<int>(i));
}
void MineRowBlock::OnUpdatedBlock(const MineRow& row) {
    // Asked once per update, as the answer is the same for all mines of the row. A mine gets its
    // mark only if the player may harvest and the mine itself calls for it.
    const bool mayHarvest = GuildManager::CanHarvestMine() == GuildManager::FailedReason::NONE;
    for (std::size_t i = 0; i < mines.size(); ++i) {
        Show(mines[i].button, i < row.mines.size());
        // A short row has fewer mines than the block has buttons, so reading further would run
        // past its end.
        if (i >= row.mines.size()) continue;
        const GuildGemMineObj& mine = *row.mines[i];
        mines[i].lbl_Position->text = *Format("{0}, {1}", mine.PosX, mine.PosY);
        Util::SpriteTo(mines[i].spr_IconMine, row.spriteKey);
        Show(mines[i].go_NewMark, mayHarvest && mine.CheckShowNewMark());
    }
}

}  // namespace game
