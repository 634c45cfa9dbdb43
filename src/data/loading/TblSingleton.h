// One instance of each table class, reached from everywhere.
//     COMMON_VIP_INFO::Instance().GetTABLE(level)
#pragma once
#include <cstddef>

#include "data/loading/Table.h"

namespace game {

// All tables. They are created, replaced and dropped on the main thread, and read on any. Rows of a dropped or replaced
// table outlive the next DestroyAll, but not the one after it: by then, all code has looked up its rows again.
class TblRepository {
public:
    static Table& Instance(std::size_t number);
    static bool ValidInstance(std::size_t number);
    static void DestroyInstance(std::size_t number);
    static void DestroyAll();

    // Reads the table's file again; the old table stays when that fails.
    static bool Reload(std::size_t number);
};

// `number` is the table's place in AllTables().
template <class T, std::size_t number>
class TblSingleton : public Table {
public:
    static T& Instance() { return static_cast<T&>(TblRepository::Instance(number)); }
    static bool ValidInstance() { return TblRepository::ValidInstance(number); }
    static void DestroyInstance() { TblRepository::DestroyInstance(number); }
    static bool Reload() { return TblRepository::Reload(number); }

protected:
    TblSingleton() : Table(number) {}
};

}  // namespace game
