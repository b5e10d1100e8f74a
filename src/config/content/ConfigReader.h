#pragma once
#include "config/content/Formula.h"
#include "core/Members.h"
#include "core/Outline.h"
#include <deque>
#include <set>
#include <span>

namespace game {

// Reads authored records from text. A line names a member; what stands behind and below it is its value:
//
//     Turrets Id=1 Name=turret_1 CashPrice=price(2)       a list: each line adds a record, members by name
//       UpgradeInfos                                      members that are records or lists, on lines below
//     ArmorTypeConfig Heads=1,2,3                         a list as one text replaces what was there
//     BuyInfoWithLevel 10 GoldPrice=4                     a map: the key first, then the value
//     BotKilled 1=20 5=2                                  ... or entries of one word
//     EnergyConfig.Max 60                                 a dot leads into a record
//     {kind}Amount 3                                      braces hold a name or a sum, in texts too
//
// Numbers may be sums (Formula.h). What repeats is written once:
//
//     let price(n)=round(900*1.6^n,50)                    a curve, known in all files
//     shape Step level price=0                            lines under a name, with what changes between uses
//       UpgradeInfo LevelUnlock=level GoldPrice=price
//     Step 3 price=20 Suggest                             a use; the rest goes to its first record
//     for n=1..9                                          the lines below, for each n; also n=1,4,7
//     when n==9                                           the lines below, only then
//
// Some records have a short form (ShortForms.h).
class ConfigReader {
public:
    explicit ConfigReader(core::Problems& problems) : problems_(problems) {}

    void add(std::string file, std::string_view text);
    // Fills the record from all files, in the order in which they came.
    void read(core::Record& root);

private:
    struct File {
        std::string name;
        std::vector<core::Outline> nodes;
    };
    struct Shape {
        const File* file;
        const core::Outline* node;
        bool used = false;
    };
    struct Slot {
        const core::Type* type;
        void* value;
    };
    // What lines are read into: a record, or a map, whose lines begin with a key. Neither moves while the
    // lists around it grow.
    struct Target {
        const core::RecordType* record = nullptr;
        const core::Type* map = nullptr;
        void* at = nullptr;  // the record's members, or the map's body
        explicit operator bool() const { return at; }
    };
    using Fields = std::span<const core::Outline::Field>;
    using Nodes = std::vector<core::Outline>;

    void learn(const File& file);
    // These answer the first record that they filled, for whoever has more to add to it.
    Target readNodes(Target to, const Nodes& nodes, const Names& outer);
    Target readNode(Target to, const core::Outline& node, Names& names);
    Target repeat(Target to, const core::Outline& node, const Names& names);
    Target use(Shape& shape, Target to, const core::Outline& node, const Names& names);
    Target readLine(Slot to, Fields fields, const Nodes& nodes, const Names& names);
    Target readListLine(Slot to, Fields fields, const Nodes& nodes, const Names& names);
    Target readMapLine(Slot to, Fields fields, const Nodes& nodes, const Names& names);

    void readFields(Target record, Fields fields, const Names& names);
    void readText(Slot to, std::string_view text, const Names& names);
    static Target recordIn(Slot slot);
    Slot member(Target record, std::string_view path);
    Slot entry(Target map, std::string_view key, const Names& names);
    void complain(std::string_view message);

    core::Problems& problems_;
    std::deque<File> files_;
    std::map<std::string, Shape, std::less<>> shapes_;
    Names names_;
    // Where the reader is: the line, and the lines that use the shapes around it.
    std::vector<std::pair<const File*, int>> lines_;
    std::set<std::string> told_;  // what is wrong in a shape or loop is told once
};

}
