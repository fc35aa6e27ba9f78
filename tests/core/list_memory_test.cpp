// Lists whose memory another module gives.
#include <gmock/gmock.h>

#include <cstdlib>
#include <memory>

#include "core/arrays.h"
#include "core/owned_lists.h"
#include "interfaces/host_interface.h"
#include "platform/text/wide_string.h"

namespace {

struct CountingAllocator : ICoreAllocator {
    void* Alloc(std::size_t count, std::size_t size) override {
        return Realloc(nullptr, count, size);
    }
    void* Realloc(void* old, std::size_t count, std::size_t size) override {
        if (count > most) return nullptr;
        blocks += old == nullptr;
        return std::realloc(old, count * size);
    }
    void Free(void* storage) override {
        --blocks;
        std::free(storage);
    }

    std::size_t most = 1000;
    int blocks = 0;
};

std::vector<std::u16string> Texts(const TextList& list) {
    return {list.begin(), list.end()};
}

TEST(ListMemory, HoldsTextsThroughGrowthRemovalAndCopy) {
    CountingAllocator memory;
    {
        TextList texts(&memory);
        for (const char16_t* text : {u"a", u"b", u"c", u"b", u"e"}) ASSERT_TRUE(texts.Add(text));
        EXPECT_EQ(texts.Find(u"b"), 1);
        EXPECT_TRUE(texts.RemoveAt(0));
        EXPECT_FALSE(texts.RemoveAt(4));

        TextList copy = texts;
        texts.RemoveAll();
        EXPECT_EQ(Texts(copy), (std::vector<std::u16string>{u"b", u"c", u"b", u"e"}));
        texts = copy;
        EXPECT_EQ(Texts(texts), Texts(copy));
    }
    EXPECT_EQ(memory.blocks, 0);
}

TEST(ListMemory, StaysAsItWasWhenThereIsNoMore) {
    CountingAllocator memory;
    memory.most = 4;
    ValueList values(&memory);
    for (int i = 0; i < 4; ++i) ASSERT_TRUE(values.Add(i));
    EXPECT_FALSE(values.Add(4));
    EXPECT_THAT(values, testing::ElementsAre(0, 1, 2, 3));
}

TEST(OwnedList, DeletesOnlyWhatItOwns) {
    const auto element = std::make_shared<int>(7);
    using Pointer = std::shared_ptr<int>;
    CSimplePtrArray<Pointer> owner;
    owner.Add(std::make_unique<Pointer>(element));
    Pointer* second = owner.Add(std::make_unique<Pointer>(element));
    CSimplePtrArray<Pointer>(owner).RemoveAll();
    EXPECT_EQ(element.use_count(), 3);
    EXPECT_TRUE(owner.Remove(second));
    EXPECT_EQ(element.use_count(), 2);
}

}  // namespace
