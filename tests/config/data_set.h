// The packaged design data, for tests that judge it.
#pragma once

#include <gtest/gtest.h>

#include "config/tables.h"
#include "engine/log.h"

class DataSet : public testing::Test {
 protected:
  DataSet() { tables.Initialize(); }

  engine::LogCapture log;
  config::Tables tables;
};
