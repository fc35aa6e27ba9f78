// A queue that can stand for several models: who chooses, and what changes with it.
#include "blocks/block_access.h"
#include "printer/model_agent.h"
#include "printer/model_controller.h"
#include "tests/host/tiny_host.h"

namespace {

// Takes the queue u1, which can stand for several models, through changes of its model and checks
// which features and defaults it then has. The color mode feature serves as the sign: it is there
// at the start and gone once M1 is chosen. The model changes directly through SelectModel, or
// through CallXldAgent with overrides that play the device's or the agent's answers. The members
// depend on their order, as they are destroyed in reverse: the host goes before the machine and
// the store.
class UniversalQueue : public testing::Test {
protected:
    // Runs after a test's own holders are gone but while the host still exists, so settings that
    // were not released show up.
    void TearDown() override { EXPECT_THAT(control.Leaks(), testing::IsEmpty()); }
    bool IsColor() { return any.GetFeatureNode(kFeatureColorMode) != nullptr; }

    EmptyStore store;
    MachineScope machine;
    CoreHost host{PROJECT_FOLDER "/host/printers"};
    HostControl control{host};
    PrinterConfigurator& any = *host.FindPrinter(u"u1");
};

TEST_F(UniversalQueue, IsDescribedByItsModel) {
    EXPECT_TRUE(IsColor());
    EXPECT_NE(any.GetFeatureNode(kFeatureXLDPrinterModel), nullptr);
    const ConfigElement* color = any.GetFeatureNode(kFeatureColorMode);
    any.SelectModel(u"m1");
    EXPECT_FALSE(IsColor());
    EXPECT_NE(any.GetFeatureNode(kFeatureXLDPrinterModel), nullptr);
    EXPECT_GT(color->GetItems().GetSize(), 1);  // pages of the old model may still be open
    any.SelectModel(nullptr);
    EXPECT_TRUE(IsColor());
}

// Neither defaults that were kept a moment ago nor installed options go over to another model.
TEST_F(UniversalQueue, StartsEachModelAnew) {
    // The clock stands still, so kept defaults can't simply grow old: the change from 1 to 0 has
    // to come from the new model.
    machine->clock.running = false;
    const auto read = [&](DWORD id) {
        return ReadBlock<WORD>(CDevModeHolder(AcquireDefaultDevMode(&any)).Get(), id);
    };
    const CDevModeHolder settings(AcquireDevMode(&any, nullptr, false));
    any.PrinterDataStored(settings.Get());
    EXPECT_EQ(read(kFeatureDuplexUnit), 1);
    any.SelectModel(u"m1");
    EXPECT_EQ(read(kFeatureDuplexUnit), 0);
}

// The device tells its model, the controller switches the queue, and the driver goes on with it.
TEST_F(UniversalQueue, FollowsTheDevice) {
    control.Override(u"u1", u"device@connected", u"1");
    control.Override(u"u1", u"device@id", u"MFG:Sample;MDL:M1;");
    any.Lock();
    EXPECT_EQ(CallXldAgent(&any, nullptr, nullptr, nullptr, kEventSelectModel, nullptr, nullptr),
              kAgentModelChanged);
    EXPECT_FALSE(IsColor());
    // The device still names M1, which the queue stands for by now, so the second call has nothing
    // to change.
    EXPECT_EQ(CallXldAgent(&any, nullptr, nullptr, nullptr, kEventSelectModel, nullptr, nullptr),
              kAgentDone);
    any.Unlock();
}

TEST_F(UniversalQueue, KeepsItsModelWhenNoneIsChosenAutomatically) {
    control.AddConstraint(
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<default name='XLDPrinterModelAutoSelect' value='0'/></feature>");
    // Names a model other than the current one, so that C1 at the end shows that the choice was
    // left alone.
    control.Override(u"u1", u"device@id", u"MFG:Sample;MDL:M1;");
    any.Lock();
    EXPECT_EQ(CallXldAgent(&any, nullptr, nullptr, nullptr, kEventSelectModel, nullptr, nullptr),
              kAgentDone);
    any.Unlock();
    EXPECT_EQ(ReadModelFromPrinterData(&any), u"C1");
}

TEST_F(UniversalQueue, GetsQueuesForSingleModels) {
    const CDevModeHolder settings(host.CreateDevMode(&any, nullptr, true));
    EXPECT_EQ(AddQueueForModel(&any, false, u"M1", settings.Get()), 1);
    PrinterConfigurator* added = host.FindPrinter(u"Any Printer (M1)");
    ASSERT_NE(added, nullptr);
    added->Lock();
    added->Unlock();
    EXPECT_EQ(added->GetFeatureNode(kFeatureColorMode), nullptr);
    // The new queue has no color mode, but the queue it was made from keeps its own.
    EXPECT_TRUE(IsColor());

    control.FailNext(u"Controller");
    EXPECT_EQ(AddQueueForModel(&any, false, u"M1", settings.Get()), 0);
}

TEST_F(UniversalQueue, HearsOfModelsFromItsAgent) {
    control.Variant(u"u1", u"agent");
    any.Load();
    control.Override(u"u1", u"agent@calls", u"1");
    control.Override(u"u1", u"agent@result", u"2");
    // Recording starts before the agent is called, as the list below must hold exactly one entry.
    control.Record();
    const auto call = [&] {
        return CallXldAgent(&any, nullptr, any.GetQueueName(), nullptr, kEventDocumentSheetOpens,
                            nullptr, nullptr);
    };
    EXPECT_EQ(call(), kAgentModelChanged);
    EXPECT_THAT(control.GetCalls(u"ModelChanged"),
                testing::ElementsAre(u"ModelChanged(Any Printer)"));
    machine->libraries.clear();
    EXPECT_NE(call(), kAgentFailed);  // a driver without agent works on
}

}  // namespace
