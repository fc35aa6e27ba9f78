// Handles that can be asked whether they are still alive: a dead one is never mistaken for a newer
// object in its place.
#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

template <class Object>
class HandleTable {
public:
    // Tables with different kinds don't know each other's handles.
    explicit HandleTable(std::uint64_t kind) : kind_(kind << 24) {}

    void* Add(std::shared_ptr<Object> object) {
        if (free_.empty()) {
            free_.push_back(static_cast<std::uint32_t>(slots_.size()));
            slots_.emplace_back();
        }
        const std::uint32_t index = free_.back();
        free_.pop_back();
        Slot& slot = slots_[index];
        slot.object = std::move(object);
        return ToHandle(index, slot.generation);
    }

    std::shared_ptr<Object> Find(const void* handle) const {
        const std::size_t index = IndexOf(handle);
        return index < slots_.size() ? slots_[index].object : nullptr;
    }

    // The object, or null for a handle that is dead already.
    std::shared_ptr<Object> Remove(const void* handle) {
        const std::size_t index = IndexOf(handle);
        if (index >= slots_.size()) return nullptr;
        Slot& slot = slots_[index];
        ++slot.generation;
        free_.push_back(static_cast<std::uint32_t>(index));
        return std::exchange(slot.object, nullptr);
    }

    int Count() const { return static_cast<int>(slots_.size() - free_.size()); }

    template <class Visit>
    void ForEach(Visit visit) const {
        for (const Slot& slot : slots_)
            if (slot.object) visit(*slot.object);
    }

private:
    struct Slot {
        std::shared_ptr<Object> object;
        std::uint32_t generation = 1;
    };

    // The kind keeps every handle above the small numbers that callers pass in a handle's place.
    void* ToHandle(std::uint64_t index, std::uint64_t generation) const {
        return reinterpret_cast<void*>(generation << 32 | kind_ | index);
    }

    std::size_t IndexOf(const void* handle) const {
        const auto value = reinterpret_cast<std::uint64_t>(handle);
        const std::size_t index = value & 0xFFFFFF;
        const bool alive = index < slots_.size() && slots_[index].object &&
                           ToHandle(index, slots_[index].generation) == handle;
        return alive ? index : SIZE_MAX;
    }

    std::uint64_t kind_;
    std::vector<Slot> slots_;
    std::vector<std::uint32_t> free_;
};
