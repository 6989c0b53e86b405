/*
 * Round-trips game value types through the byte serializer and pins their sizes and bytes, so that
 * a changed encoding fails even where it still reads its own output.
 */
#include "persistence/serializer/values.h"

#include "persistence/serializer/transfer.h"

namespace persistence {
namespace {

struct Values {
  core::Uid Uid{};
  std::optional<foundation::GlobalId> Id;
  std::vector<foundation::GlobalId> Set;
  foundation::UGuid Guid;
  engine::Vector2 Flat;
  std::optional<engine::Vector3> Place;
  engine::Quaternion Turn;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Id), v(3, Set), v(4, Guid), v(5, Flat), v(6, Place), v(7, Turn);
  }
};

TEST(ValuesTest, GameTypesComeBack) {
  const foundation::UGuid guid = foundation::UGuid::Parse("00112233-4455-6677-8899-aabbccddeeff");
  const Values written{core::Uid(7), 8, {9, -1}, guid, {1, 2}, engine::Vector3{3, 4, 5},
                       {6, 7, 8, 9}};
  ByteWriter writer;
  ToByte(written, writer);
  // Two bytes for the key count, six per key, then the values: an optional adds one byte (1 + 8
  // for Id), a vector four (4 + 2 * 8 for Set), 130 in all.
  EXPECT_EQ(writer.Position(), 2u + 7 * 6 + 4 + 9 + 20 + 16 + 8 + 13 + 16);
  ByteReader reader(writer.AsSpan());
  Values read;
  FromByte(read, reader);
  EXPECT_EQ(read.Uid, written.Uid);
  EXPECT_EQ(read.Id, written.Id);
  EXPECT_EQ(read.Set, written.Set);
  EXPECT_EQ(read.Guid, guid);
  EXPECT_EQ(read.Flat, written.Flat);
  EXPECT_EQ(read.Place, written.Place);
  EXPECT_EQ(read.Turn.w, 9);

  // Rewound, the writer yields only what is written from here on. The first three guid groups come
  // out lowest byte first, the rest in text order.
  writer.SeekZero();
  WriteValue(writer, guid);
  EXPECT_EQ(writer.ToArray(),
            (std::vector<uint8_t>{0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xAA,
                                  0xBB, 0xCC, 0xDD, 0xEE, 0xFF}));
}

TEST(ValuesTest, MigrationsCopyAndSkipThem) {
  ByteWriter writer, migrated;
  WriteValue(writer, core::Uid(7));
  WriteValue(writer, std::string("dropped"));
  WriteValue(writer, core::Uid(8));
  ByteReader reader(writer.AsSpan());
  Transfer<core::Uid>(reader, migrated);
  // Skip must pass the whole string, or the next Transfer would start inside it.
  Skip<std::string>(reader);
  Transfer<core::Uid>(reader, migrated);
  EXPECT_EQ(migrated.ToArray(), (std::vector<uint8_t>{7, 0, 0, 0, 8, 0, 0, 0}));
}

}  // namespace
}  // namespace persistence
