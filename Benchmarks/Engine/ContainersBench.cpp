/*
 * Compares finding text keys in Map with the same search in absl's flat_hash_map, for tables of
 * 100 to 200,000 entries and for short and long keys.
 */
#include "Benchmarks/Support/Compare.h"
#include "Types/Map.h"

#include <absl/container/flat_hash_map.h>

namespace {

// Finds every key once, in another order than that of the table.
void FindByText(const char* name, int count, const char* prefix) {
    Map<String, int> ours;
    absl::flat_hash_map<std::string, int> theirs;
    std::vector<String> keys;
    std::vector<std::string> sameKeys;
    for (int i = 0; i < count; i++) {
        // 7919 is prime and divides no count used here, so the remainders visit each number once:
        // 0, 19, 38 and so on for a count of 100. The largest product, 199,999 * 7919, still fits
        // an int.
        const std::string key = prefix + std::to_string(i * 7919 % count);
        keys.push_back(key);
        sameKeys.push_back(key);
    }
    for (int i = 0; i < count; i++) {
        ours.Add(prefix + std::to_string(i), i);
        theirs[prefix + std::to_string(i)] = i;
    }
    Bench::Compare(name, 1, count, [&] {
        int sum = 0;
        for (const String& key : keys) sum += *ours.Find(key);
        Bench::Keep(sum);
    }, [&] {
        int sum = 0;
        for (const std::string& key : sameKeys) sum += theirs.find(key)->second;
        Bench::Keep(sum);
    });
}

} // namespace

BENCH(ground, Maps) {
    FindByText("Map: find a String among 100", 100, "hero_skin_");
    FindByText("Map: find a String among 5,000", 5000, "hero_skin_");
    FindByText("Map: find a String among 200,000", 200000, "hero_skin_");
    FindByText("Map: find a long String among 5,000", 5000, "a key that does not fit into a small text of its own ");
}
