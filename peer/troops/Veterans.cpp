/*
 * Counts the steps that the figures of a player's units have gained, keeps a buff for each open
 * socket, and takes prices and effects from two sample tables. PriceOf looks at a request without
 * changing anything; Improve then adds the steps. The soldiers' sum of steps decides which sockets
 * OpenSockets opens, which grade Draw draws from and what an exchange costs. Draws and unsure
 * tries follow counters instead of chance, so the same calls in the same order give the same
 * results.
 */
#include "peer/troops/Veterans.h"

#include <utility>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static constexpr std::string_view kFigures = "COMMON_UNIT_BUFF_INFO", kSockets = "COMMON_UNIT_SOCKET_INFO";

static const SampleRow* StepOf(std::int64_t key, int step) {
    return SampleRowOf(kFigures, "[TABLE]", {{"Key", key}, {"EnhanceLv", step}});
}
static std::int64_t KeyOf(std::uint64_t figure) {
    return static_cast<std::int64_t>(ObjID::GetKIND(figure));
}
static ObjID UnitOf(std::int64_t key) {  // the row of a unit's first figure, its health, names the unit
    constexpr std::int64_t kOfEachKind = 10;
    // The integer division clears the last digit: keys 1230 to 1239 lead to the row of key 1230.
    const auto row = StepOf(key / kOfEachKind * kOfEachKind, 0);
    return row ? row->Things("Target")[0] : ObjID();
}
EnumCategory Veterans::UnitsOf(const proto::GS_UNIT_STAT_ENHANCE_REQ& asked) {
    const auto& figures = asked.QDTContentID();
    return figures.empty() ? EnumCategory::NoneCategory : UnitOf(KeyOf(figures[0])).Category();
}
int Veterans::Steps() const {
    int steps = 0;
    for (const auto& [key, step] : m_figures) {
        if (UnitOf(key).Category() == EnumCategory::Soldier) steps += step;  // only soldiers have sockets
    }
    return steps;
}

std::optional<std::int64_t> Veterans::PriceOf(const proto::GS_UNIT_STAT_ENHANCE_REQ& asked) const {
    std::int64_t price = 0;
    for (const std::uint64_t figure : asked.QDTContentID()) {
        const auto known = m_figures.find(KeyOf(figure));
        // A figure that isn't in the map stands at step 0, so its next step is 1. A single figure
        // without a next step leaves the whole request without a price.
        const auto next = StepOf(KeyOf(figure), known == m_figures.end() ? 1 : known->second + 1);
        if (!next) return {};
        price += next->Value("Consumptions", "Resource.3");
    }
    return price > 0 ? std::optional(price) : std::nullopt;
}
answer::GS_UNIT_STAT_ENHANCE_ACK Veterans::Improve(const proto::GS_UNIT_STAT_ENHANCE_REQ& asked) {
    constexpr std::int64_t kSure = 10'000;
    const std::int64_t key = KeyOf(asked.QDTContentID()[0]);
    // Needs a request that PriceOf has priced, so that a first figure and its next row exist. The
    // index also enters a new figure with step 0, which Figures leaves out.
    const auto next = StepOf(key, m_figures[key] + 1);
    // The first figure's rate decides for the whole request. Sure steps don't count as tries. The
    // first unsure try fails (1 % 2 is 1), the second succeeds (2 % 2 is 0), whichever figures
    // they are for.
    const bool isDone = next->Number("Rate") >= kSure || ++m_tries % 2 == 0;  // unsure steps succeed every second time
    if (isDone) {
        for (const std::uint64_t figure : asked.QDTContentID()) ++m_figures[KeyOf(figure)];
    }
    return {.UnitStat = Figures(), .IsSucceed = isDone};
}
std::vector<answer::INFO_UNIT_STAT> Veterans::Figures() const {
    std::vector<answer::INFO_UNIT_STAT> figures;
    for (const auto& [key, step] : m_figures) {
        const auto row = StepOf(key, step);
        const auto stat = row ? ParseEnum<EnumBuffCategory>(row->cells.at("StatKind")) : std::nullopt;
        // Without a row there is no stat either, so the row is not null below.
        if (step == 0 || !stat) continue;
        figures.push_back({.ContentID = ObjID::MakeContentID(EnumCategory::UnitStat, key),
                           .UnitContentID = UnitOf(key).ContentID(),
                           .TargetContentID = row->Things("Target")[0].ContentID(),
                           .TargetStatKind = static_cast<std::uint32_t>(*stat),
                           .UnitEnhanceLv = static_cast<std::uint32_t>(step)});
    }
    return figures;
}

// Sockets

static SampleRow GradeOf(int steps) {
    SampleRow grade;
    for (const SampleRow& row : SampleRows(kSockets, "[GRADETABLE]")) {
        // The last row that fits wins, so the rows must be in rising order. With counts of 0, 10
        // and 30, 12 steps give the second row.
        if (row.Number("EnhanceCount") <= steps) grade = row;
    }
    return grade;
}
std::int64_t Veterans::Draw() {
    std::vector<std::int64_t> kinds;
    for (const SampleRow& row : SampleRows(kSockets, "[SOCKETTABLE]")) {
        if (row.Number("GradeKind") == GradeOf(Steps()).Number("Grade")) kinds.push_back(row.Number("KIND"));
    }
    // Takes the kinds in turn: of 5 kinds, the counts 4, 5 and 6 take the places 4, 0 and 1.
    return kinds[static_cast<std::size_t>(m_drawn++) % kinds.size()];
}
answer::GS_UNIT_SOCKET_SLOT_NFY Veterans::OpenSockets() {
    constexpr int kNewSocket = 30;  // kind of the mark for a new socket
    answer::GS_UNIT_SOCKET_SLOT_NFY opened;
    for (const SampleRow& row : SampleRows(kSockets, "[SLOTTABLE]")) {
        const std::int64_t slot = row.Number("KIND");
        // A slot that is open already keeps its buff and isn't reported again.
        if (row.Number("EnhanceCount") > Steps() || m_sockets.contains(slot)) continue;
        m_sockets[slot] = Draw();
        opened.NewMarks.push_back({.NewMarkID = ObjID(EnumNewMark::Operation, kNewSocket, slot), .Value = 1});
    }
    if (!opened.NewMarks.empty()) opened.UnitSocket = Sockets();
    return opened;
}
std::int64_t Veterans::PriceOfExchange() const {
    return GradeOf(Steps()).Value("Consumptions", "Resource.3");
}
// An example with three kinds: sockets opened at the counts 0, 1 and 2 have the kinds 0, 1 and 2.
// The count goes from 3 to 4, and they get 1, 2 and 0.
void Veterans::Exchange() {
    ++m_drawn;  // without this, three sockets would always draw the buffs that they have
    for (auto& [slot, kind] : m_sockets) {
        const std::int64_t before = std::exchange(kind, Draw());
        // The second draw takes the next kind in turn. With one kind in the grade, the buff stays.
        if (kind == before) kind = Draw();
    }
}
std::vector<answer::INFO_UNIT_SOCKET> Veterans::Sockets() const {
    std::vector<answer::INFO_UNIT_SOCKET> sockets;
    for (const auto& [slot, kind] : m_sockets) {
        sockets.push_back({.ContentID = ObjID::MakeContentID(EnumCategory::UnitSocket, slot), .SocketKIND = kind});
    }
    return sockets;
}
std::vector<ObjID> Veterans::Buffs() const {
    std::vector<ObjID> buffs;
    const auto add = [&](const SampleRow* row, std::string_view column) {
        if (!row) return;
        for (const ObjID& buff : row->Things(column)) buffs.push_back(buff);
    };
    for (const auto& [key, step] : m_figures) add(StepOf(key, step), "GroupBuffs");
    for (const auto& [slot, kind] : m_sockets) {
        add(SampleRowOf(kSockets, "[SOCKETTABLE]", {{"KIND", kind}}), "Buffs");
    }
    return buffs;
}

}  // namespace peer
