// Universal queues: which model the device is, and the program that adds and switches queues.
#pragma once

#include <string>
#include <string_view>

#include "printer/model_list.h"

// The value of a key in a device's IEEE 1284 id, "MFG:…;MDL:…;".
std::u16string GetDeviceIdValue(std::u16string_view deviceId, std::u16string_view key);

// Empty when the device doesn't answer; the flag then stays as it was.
std::u16string ReadPrinterModelFromDevice(IConfigurator* configurator, bool* color = nullptr);
std::u16string ReadModelFromPrinterData(IConfigurator* configurator);

// The model to use, never empty: the device's or the given one, if the list has it.
std::u16string DetermineXldModel(IConfigurator* configurator, bool fromDevice, LPCWSTR model);

// Both answer 1 or 0. The program for a new queue runs elevated.
int XldConroller_AddStaticQueue(IConfigurator* configurator, std::u16string_view model,
                                std::u16string* newQueue = nullptr);
int XldConroller_SetPrinterModel(IConfigurator* configurator, std::u16string_view model);

// Adds a queue and gives it these settings.
int AddQueueForModel(IConfigurator* configurator, bool fromDevice, LPCWSTR model,
                     IDevMode* settings);

bool IsWindowsVistaOrLater();
