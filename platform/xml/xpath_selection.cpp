/*
 * Reads a small part of XPath into steps and filters, then searches the node tree with them.
 * SelectFirst and SelectAll go through Select, which takes the parsed path from a store kept per
 * thread and hands it to Follow and Walk. Each node found goes to a callback, whose true ends the
 * search. A filter holds paths of its own, so Passes comes back to Follow by way of Holds,
 * starting at the node under test.
 */
#include "platform/xml/xpath_selection.h"

#include <algorithm>
#include <optional>
#include <string>
#include <unordered_map>

namespace {

struct Condition;
using AnyOf = std::vector<Condition>;

struct Step {
    bool anywhere = false;  // at any depth below, not just directly
    std::u16string prefix;
    std::u16string name;  // of elements, or that of all texts
    std::vector<AnyOf> filters;
};

// With neither steps nor an attribute it means the start node itself, which is how "." is kept.
struct Path {
    bool fromTop = false;
    std::vector<Step> steps;
    std::u16string attribute;  // of what the steps reach; empty: that itself
};

struct Condition {
    Path path;
    std::optional<std::u16string> text;
};

class ExpressionReader {
public:
    explicit ExpressionReader(std::u16string_view expression) : rest_(expression) {}

    std::optional<Path> Read() {
        Path path;
        if (!ReadPath(path) || !IsAtEnd()) return {};
        return path;
    }

private:
    void SkipBlanks() {
        rest_.remove_prefix(std::min(rest_.find_first_not_of(u" \t\r\n"), rest_.size()));
    }

    bool IsAtEnd() {
        SkipBlanks();
        return rest_.empty();
    }

    // Blanks before the sign are dropped even when the sign isn't there. Nothing else is consumed
    // then, so callers can try one sign after another.
    bool Take(std::u16string_view sign) {
        SkipBlanks();
        if (!rest_.starts_with(sign)) return false;
        rest_.remove_prefix(sign.size());
        return true;
    }

    bool ReadPath(Path& path) {
        // The longer sign is tried first, since "/" would also match the start of "//" and leave a
        // stray one behind.
        bool anywhere = Take(u"//");
        path.fromTop = anywhere || Take(u"/");
        if (!path.fromTop && Take(u".")) {
            anywhere = Take(u"//");
            if (!anywhere && !Take(u"/")) return true;
        }
        for (;;) {
            // An attribute ends the path. After "//" it is refused, because Path has no place for
            // "at any depth" without a step.
            if (Take(u"@")) return !anywhere && ReadName(path.attribute);
            Step& step = path.steps.emplace_back();
            step.anywhere = anywhere;
            if (!ReadStep(step)) return false;
            anywhere = Take(u"//");
            if (!anywhere && !Take(u"/")) return true;
        }
    }

    bool ReadStep(Step& step) {
        // Comes before ReadName, which would stop at the parenthesis and take "text" for an
        // element's name.
        if (Take(u"text()"))
            step.name = kTextName;
        else if (!ReadName(step.name))
            return false;
        if (Take(u":")) {
            // What was read as the name turns out to be the prefix: "p:item" gives prefix "p" and
            // name "item".
            step.prefix.swap(step.name);
            if (!ReadName(step.name)) return false;
        }
        while (Take(u"["))
            if (!ReadFilter(step.filters.emplace_back())) return false;
        return true;
    }

    // One pair of brackets. Its conditions are alternatives, while several pairs must all hold:
    // a[@id='x' or @id="y"][b] gives two filters, the first with two conditions.
    bool ReadFilter(AnyOf& conditions) {
        do {
            Condition& condition = conditions.emplace_back();
            if (!ReadPath(condition.path)) return false;
            // The text is set before it is read, so a comparison with an empty text still differs
            // from having no comparison.
            if (Take(u"=") && !ReadText(condition.text.emplace())) return false;
        } while (Take(u"or"));
        return Take(u"]");
    }

    bool ReadName(std::u16string& name) {
        SkipBlanks();
        const std::size_t end =
            std::min(rest_.find_first_of(u" \t\r\n/@[]='\":(),*|"), rest_.size());
        name = rest_.substr(0, end);
        rest_.remove_prefix(end);
        return IsXmlName(name);
    }

    bool ReadText(std::u16string& text) {
        if (!Take(u"concat(")) return ReadQuoted(text);
        do {
            if (!ReadQuoted(text)) return false;
        } while (Take(u","));
        return Take(u")");
    }

    // Appends, so that the pieces of concat join up: 'it', "'" and 's' become it's. The closing
    // mark must be the same as the opening one, and the other kind may stand between them.
    bool ReadQuoted(std::u16string& text) {
        SkipBlanks();
        if (!rest_.starts_with(u'\'') && !rest_.starts_with(u'"')) return false;
        const std::size_t end = rest_.find(rest_[0], 1);
        if (end == rest_.npos) return false;
        text += rest_.substr(1, end - 1);
        rest_.remove_prefix(end + 1);
        return true;
    }

    std::u16string_view rest_;
};

// Together with equal_to<> this lets find() take a view without building a string for each lookup.
struct TextHash : std::hash<std::u16string_view> {
    using is_transparent = void;
};

// The same expressions come again for every control of every page, so they are read once.
const std::optional<Path>& ReadOnce(std::u16string_view expression) {
    constexpr std::size_t kMostKept = 5000;  // names inside expressions may come from documents
    thread_local std::unordered_map<std::u16string, std::optional<Path>, TextHash, std::equal_to<>>
        known;
    const auto found = known.find(expression);
    if (found != known.end()) return found->second;
    // Clearing ends all references handed out before. Select therefore has to be done with its
    // path before this thread reads another expression, so a callback must not select again.
    if (known.size() >= kMostKept) known.clear();
    // An expression that isn't understood is kept too, as an empty value, and isn't parsed again.
    return known.emplace(expression, ExpressionReader(expression).Read()).first->second;
}

bool IsInNamespace(const DomNode& node, std::u16string_view prefix) {
    // A step without a prefix matches nodes without a namespace, not nodes of whatever namespace.
    // A prefix that the tree doesn't know matches nothing.
    if (prefix.empty()) return !node.uri;
    for (const SelectionPrefix& known : node.tree.selectionPrefixes)
        if (known.prefix == prefix) return node.uri == known.uri;
    return false;
}

// Joins the texts at any depth, so an element holding "x" and a child with "y" has the text "xy".
std::u16string TextBelow(const DomNode& element) {
    std::u16string text;
    for (const DomNode* node = element.firstChild; node; node = node->NextBelow(element))
        if (node->type == NODE_TEXT) text += node->value;
    return text;
}

bool HasText(const DomNode& node, std::u16string_view text) {
    return SameText(node.type == NODE_ELEMENT ? TextBelow(node) : node.value, text);
}

bool Holds(DomNode& node, const Condition& condition);

bool Passes(DomNode& node, const Step& step) {
    if (!node.IsNamed(step.name) || !IsInNamespace(node, step.prefix)) return false;
    for (const AnyOf& conditions : step.filters) {
        bool any = false;
        for (const Condition& condition : conditions) any = any || Holds(node, condition);
        if (!any) return false;
    }
    return true;
}

// Whether steps `first` to `last` can lead from a node above to this one.
bool EndsAt(DomNode& node, const DomNode& above, const Path& path, std::size_t first,
            std::size_t last) {
    // Works backwards, from the last step up to the first.
    if (!Passes(node, path.steps[last])) return false;
    // The place of the first step needn't be checked: Walk comes here only when that step may
    // stand at any depth.
    if (last == first) return true;
    // A direct step gets one try, with the parent. One at any depth tries each ancestor below
    // `above`, since a nearer match may fail on the steps before it. For .//a/b, a node b passes
    // only if its own parent passes as a.
    for (DomNode* parent = node.parent; parent != &above; parent = parent->parent) {
        if (EndsAt(*parent, above, path, first, last - 1)) return true;
        if (!path.steps[last].anywhere) return false;
    }
    return false;
}

// Both call use(node) for what the path finds, until one answers true, and answer that.
template <class Use>
bool Reach(DomNode& node, const Path& path, const Use& use) {
    if (path.attribute.empty()) return use(node);
    // A missing attribute counts as nothing found, so [@id] fails on a node without one.
    DomNode* attribute = node.FindAttribute(path.attribute);
    return attribute && use(*attribute);
}

template <class Use>
bool Walk(DomNode& from, const Path& path, std::size_t index, const Use& use) {
    if (index == path.steps.size()) return Reach(from, path, use);
    const Step& step = path.steps[index];
    if (!step.anywhere) {
        // Direct steps go down level by level. In /a//b/c this handles a, and the rest is then
        // judged from each such a.
        for (DomNode* child = from.firstChild; child; child = child->next)
            if (Passes(*child, step) && Walk(*child, path, index + 1, use)) return true;
        return false;
    }
    // From here on every node below is asked whether the path ends at it: that keeps document order
    // and finds none twice, however the steps nest.
    const std::size_t last = path.steps.size() - 1;
    const auto ends_at = [&](DomNode& node) {
        return EndsAt(node, from, path, index, last) && Reach(node, path, use);
    };
    // From the top, the tree's list of nodes by name replaces a walk through the whole document.
    // Document order then depends on the order of that list.
    if (&from == &from.tree.Top())
        return std::ranges::any_of(from.tree.NodesNamed(path.steps[last].name),
                                   [&](DomNode* node) { return ends_at(*node); });
    for (DomNode* node = from.firstChild; node; node = node->NextBelow(from))
        if (node->IsNamed(path.steps[last].name) && ends_at(*node)) return true;
    return false;
}

template <class Use>
bool Follow(DomNode& from, const Path& path, const Use& use) {
    // A path from the top ignores the node it was asked for, also inside a filter.
    return Walk(path.fromTop ? from.tree.Top() : from, path, 0, use);
}

// One match is enough: a[b='x'] holds if any of several b has that text, and the search stops
// there.
bool Holds(DomNode& node, const Condition& condition) {
    return Follow(node, condition.path, [&](const DomNode& found) {
        return !condition.text || HasText(found, *condition.text);
    });
}

// Answers whether the expression was understood, not whether anything was found.
template <class Use>
bool Select(DomNode& from, std::u16string_view expression, const Use& use) {
    const std::optional<Path>& path = ReadOnce(expression);
    if (path) Follow(from, *path, use);
    return path.has_value();
}

}  // namespace

// `found` stays as it was when nothing matches, though the answer is still true. Callers must set
// it beforehand.
bool SelectFirst(DomNode& from, std::u16string_view expression, DomNode*& found) {
    return Select(from, expression, [&](DomNode& node) {
        found = &node;
        return true;
    });
}

bool SelectAll(DomNode& from, std::u16string_view expression, std::vector<DomNode*>& found) {
    return Select(from, expression, [&](DomNode& node) {
        // Adds to what the vector already holds. The false below keeps the search going.
        found.push_back(&node);
        return false;
    });
}
