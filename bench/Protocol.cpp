// What it costs to trust a message: verifying the largest one, against unpacking it, which is needed anyway.
#include "net/messages/Protocol.h"

#include <benchmark/benchmark.h>

#include "core/EnumNames.h"
#include "core/system/Gzip.h"
#include "net/answer/INFO_BASE.h"
#include "net/proto/INFO_BASE.h"

namespace game {
namespace {

// The data of a player of some years: 8,000 records.
const std::vector<std::uint8_t>& Base() {
    // Built once and kept, so that neither benchmark pays for it within its loop, and both work on
    // the same bytes. Four lists of 2,000 records each share their ids.
    static const auto bytes = [] {
        answer::INFO_BASE base;
        for (int i = 1; i <= 2000; ++i) {
            const ObjID id(EnumCategory::Item, i, i * 7);
            base.Item.push_back({.ItemID = id, .Count = i, .Description = "limited"});
            base.NewMark.push_back({.NewMarkID = id, .Value = 1});
            base.Mission.push_back({.MissionObjID = id, .CurrValue = i});
            base.Hero.push_back({.HeroID = id, .EXP = i, .SquadID = i, .SkillEnhances = {id, id}});
        }
        return ToBytes(base);
    }();
    return bytes;
}

void UnpackInfoBase(benchmark::State& state) {
    const auto packed = Util::GZipHelper::Compress(Base());
    for (auto _ : state) benchmark::DoNotOptimize(Util::GZipHelper::Decompress(packed));
    // Counts the unpacked size, not the packed one, so the rate can be compared directly with that
    // of VerifyInfoBase, which goes over the same bytes.
    state.SetBytesProcessed(state.iterations() * std::ssize(Base()));
}
BENCHMARK(UnpackInfoBase);

void VerifyInfoBase(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Open<proto::INFO_BASE>(Base()));
    state.SetBytesProcessed(state.iterations() * std::ssize(Base()));
}
BENCHMARK(VerifyInfoBase);

const std::vector<EnumNames::Member>& Messages() {
    return NamesOf(ePACKET_ID()).Members();
}

void MessageToName(benchmark::State& state) {
    for (auto _ : state) {
        // One iteration looks up every message once, so the count of items below is iterations
        // times messages, and the result reads as lookups per second.
        for (const auto& message : Messages())
            benchmark::DoNotOptimize(EnumName(static_cast<ePACKET_ID>(message.value)));
    }
    state.SetItemsProcessed(state.iterations() * std::ssize(Messages()));
}
BENCHMARK(MessageToName);

void NameToMessage(benchmark::State& state) {
    // Takes the opposite way of MessageToName over the same list, so the two rates can be set side
    // by side.
    for (auto _ : state) {
        for (const auto& message : Messages()) benchmark::DoNotOptimize(ParseEnum<ePACKET_ID>(message.name));
    }
    state.SetItemsProcessed(state.iterations() * std::ssize(Messages()));
}
BENCHMARK(NameToMessage);

void NameToMessageInAMap(benchmark::State& state) {  // as the standard library would do it
    std::map<std::string_view, ePACKET_ID> ids;
    // Filled before the loop, so only the searches are timed. The keys are views of the names and
    // don't own them, so the names must outlive the map. If a name came twice, emplace would keep
    // the first number.
    for (const auto& message : Messages()) ids.emplace(message.name, static_cast<ePACKET_ID>(message.value));
    for (auto _ : state) {
        // Only the search is measured: the iterator is not followed to the number.
        for (const auto& message : Messages()) benchmark::DoNotOptimize(ids.find(message.name));
    }
    state.SetItemsProcessed(state.iterations() * std::ssize(Messages()));
}
BENCHMARK(NameToMessageInAMap);

}  // namespace
}  // namespace game
