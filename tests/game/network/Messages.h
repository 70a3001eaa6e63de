#pragma once

#include <google/protobuf/util/json_util.h>
#include <gtest/gtest.h>

#include "protocol_meta.pb.h"

/// A record of the protocol from its JSON text form.
template <class Record>
Record FromText(const std::string& json) {
    Record record;
    EXPECT_TRUE(google::protobuf::util::JsonStringToMessage(json, &record).ok()) << json;
    return record;
}

inline std::string TextOf(const google::protobuf::Message& record) {
    std::string json;
    google::protobuf::util::MessageToJsonString(record, &json);
    return json;
}
