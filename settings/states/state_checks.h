// The form of the tables that say what keeps a feature from being changed.
#pragma once

#include <array>
#include <span>

#include "settings/states/dev_mode_states.h"
#include "settings/states/reasons.h"

// One request for the state of a feature.
struct StateQuestion {
    CDevModeStates& settings;
    IConfigurator& model;
    CapabilityType id;
    Reasons& reasons;
};

// All checks of a feature run, so that the user learns every reason, but for these steps.
enum class Step : BYTE {
    kAlso,  // the usual one
    kElse,  // only when the check before, with its own kElse rows, didn't apply
    kEnd,   // when it applies, nothing further is looked at
    kHide,  // when it applies, the feature isn't offered at all
};

struct StateCheck {
    CapabilityType feature;
    bool (*applies)(StateQuestion&);
    FeatureReason reason;
    Step step = Step::kAlso;
};

// The check adds its reasons itself, because they depend on what it finds.
inline constexpr FeatureReason kToldByCheck{};

// The rows of each feature in a table where they stand together.
class CheckIndex {
public:
    template <std::size_t count>
    constexpr explicit CheckIndex(const StateCheck (&checks)[count]) : m_checks(checks) {
        static_assert(count < 256);
        for (std::size_t i = 0; i < count; ++i) {
            Rows& rows = m_rows[checks[i].feature];
            if (rows.count == 0) rows.first = static_cast<BYTE>(i);
            if (rows.first + rows.count != static_cast<int>(i)) throw "rows are torn apart";
            ++rows.count;
        }
    }

    std::span<const StateCheck> Find(DWORD id) const {
        if (id >= m_rows.size()) return {};
        return {m_checks + m_rows[id].first, m_rows[id].count};
    }

private:
    struct Rows {
        BYTE first = 0;
        BYTE count = 0;
    };

    const StateCheck* m_checks;
    std::array<Rows, kLastFeatureId + 1> m_rows{};
};

// Colour, quality, eco printing, jobs and storage (feature_state.cpp).
std::span<const StateCheck> FindGeneralChecks(DWORD id);
// Layout, paper and finishing (layout_state.cpp).
std::span<const StateCheck> FindLayoutChecks(DWORD id);

// --- What rows ask ---

template <auto question>
bool Is(StateQuestion& q) {
    return (q.settings.*question)();
}

template <auto question>
bool IsNot(StateQuestion& q) {
    return !(q.settings.*question)();
}

template <auto question>
bool Host(StateQuestion& q) {
    return (q.model.*question)();
}

template <auto question>
bool HostNot(StateQuestion& q) {
    return !(q.model.*question)();
}

template <ConstraintField field>
bool IsSet(StateQuestion& q) {
    return q.settings.Value(field) != 0;
}

template <ConstraintField field>
bool IsOff(StateQuestion& q) {
    return q.settings.Value(field) == 0;
}

template <ConstraintField field, WORD value>
bool Holds(StateQuestion& q) {
    return q.settings.Value(field) == value;
}

// The model forbids the feature while the other setting has its current value.
template <ConstraintField other>
bool By(StateQuestion& q) {
    return q.settings.IsConstrainedByFeature(q.id, other);
}

// --- Checks that both tables make ---

// The printer itself fixes the setting.
template <BYTE flag>
bool IsPreinstalled(StateQuestion& q) {
    return (q.settings.GetPreinstalledFlags() & flag) != 0;
}

bool IsOverlayCreated(StateQuestion& q);
bool IsEcoForced(StateQuestion& q);
bool CheckSpooler(StateQuestion& q);
bool CheckFinisher(StateQuestion& q);
