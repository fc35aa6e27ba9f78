// What stays from one run to the next: the values of registry and printers, and drive C.
#pragma once

// Without a folder of the user's that can be written, everything lasts as long as the program.
class UserData {
public:
    UserData();
    ~UserData();
    UserData(const UserData&) = delete;
    UserData& operator=(const UserData&) = delete;
};
