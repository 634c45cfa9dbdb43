#include "data/loading/TblSingleton.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "data/loading/TableLayout.h"

namespace game {

namespace {

struct Instances {
    std::vector<std::atomic<Table*>> current{AllTables().size()};
    std::vector<std::unique_ptr<Table>> dropped, expired;  // kept, as other code may still hold their rows
    std::recursive_mutex mutex;

    static Instances& Get() {
        static Instances& instances = *new Instances;  // never destroyed, as tables may be used while the process ends
        return instances;
    }

    void Replace(std::size_t number, std::unique_ptr<Table> table) {
        const std::lock_guard lock(mutex);
        if (Table* const old = current[number].exchange(table.release())) dropped.emplace_back(old);
    }
};

}  // namespace

Table& TblRepository::Instance(std::size_t number) {
    Instances& instances = Instances::Get();
    std::atomic<Table*>& current = instances.current[number];
    if (Table* const table = current.load(std::memory_order_acquire)) return *table;
    const std::lock_guard lock(instances.mutex);
    if (!current) current = AllTables()[number]->make().release();
    return *current;
}

bool TblRepository::ValidInstance(std::size_t number) {
    return Instances::Get().current[number].load() != nullptr;
}

void TblRepository::DestroyInstance(std::size_t number) {
    Instances::Get().Replace(number, nullptr);
}

void TblRepository::DestroyAll() {
    Instances& instances = Instances::Get();
    const std::lock_guard lock(instances.mutex);
    instances.expired.clear();
    for (std::size_t number = 0; number < instances.current.size(); ++number) DestroyInstance(number);
    instances.expired.swap(instances.dropped);
}

bool TblRepository::Reload(std::size_t number) {
    std::unique_ptr<Table> table = AllTables()[number]->make();
    if (!table->Load()) return false;
    table->PostLoad();
    Instances::Get().Replace(number, std::move(table));
    return true;
}

}  // namespace game
