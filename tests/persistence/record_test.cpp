/*
 * Pins down the binary format of records and how it behaves on other versions and on damage.
 * BytesOf and Read take a record through ByteWriter and ByteReader, which visit its members by way
 * of Keys. A record starts with a table of keys and value ends, so a reader can skip keys it
 * doesn't know and leave members alone whose key is absent. The last tests cover the reader by
 * itself and the Base64 form.
 */
#include "persistence/serializer/record.h"

#include <bit>
#include <limits>

#include "persistence/serializer/base64.h"

namespace persistence {
namespace {

using Bytes = std::vector<uint8_t>;

template <class T>
Bytes BytesOf(const T& record) {
  ByteWriter writer;
  ToByte(record, writer);
  return writer.ToArray();
}

template <class T>
T Read(const Bytes& bytes) {
  ByteReader reader(bytes);
  T record;
  FromByte(record, reader);
  // A whole record must use up all its bytes; a remainder would mean that writer and reader
  // disagree.
  EXPECT_EQ(reader.Position(), reader.Size());
  return record;
}

struct Parameter {
  int64_t Value = 0;
  template <class V>
  void Keys(V& v) {
    v(1, Value);
  }
};

struct Garbage {
  uint32_t Uid = 0;
  std::optional<uint32_t> Owner;
  int32_t Kind = 0;
  int64_t Amount = 0;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(2, Owner), v(3, Kind), v(4, Amount);
  }
};

struct Empty {
  template <class V>
  void Keys(V&) {}
};

enum class Colour : uint16_t { Red = 0x0102 };
enum class Size : uint8_t { Small, Large = 200 };

struct Everything {
  bool Flag = false;
  float Number = 0;
  std::string Text;
  Colour Paint{};
  std::vector<Garbage> List;
  Parameter Nested;
  std::optional<Parameter> Maybe;
  std::vector<std::string> Names;
  Size Width{};
  template <class V>
  void Keys(V& v) {
    // Keys may leave gaps but must ascend. Those from 300 on need both bytes of the key.
    v(1, Flag), v(3, Number), v(4, Text), v(5, Paint), v(9, List), v(10, Nested), v(300, Maybe),
        v(301, Names), v(302, Width);
  }
};

TEST(RecordTest, BytesAreTheDocumentedOnes) {
  EXPECT_EQ(BytesOf(Empty{}), (Bytes{0, 0}));
  // Two bytes hold the number of keys, then each key takes two bytes and the end of its value
  // four, all with the low byte first. Ends are counted from behind the number of keys: the value
  // fills bytes 8 to 15, so its end is 16 - 2 = 14.
  const Bytes parameter{1, 0, 1, 0, 14, 0, 0, 0, 5, 0, 0, 0, 0, 0, 0, 0};
  EXPECT_EQ(BytesOf(Parameter{5}), parameter);
  EXPECT_EQ(Read<Parameter>(parameter).Value, 5);

  // The table takes 2 + 4 * 6 = 26 bytes. Uid ends at 30, hence 28. The absent Owner is a single
  // zero byte and moves the end by one to 29, then Kind adds 4 and Amount 8.
  const Bytes garbage{4,  0, 1, 0, 28, 0, 0, 0, 2, 0, 29, 0, 0, 0,   3, 0, 33, 0, 0, 0, 4, 0,
                      41, 0, 0, 0, 7,  0, 0, 0, 0, 2, 0,  0, 0, 100, 0, 0, 0,  0, 0, 0, 0};
  ASSERT_EQ(BytesOf(Garbage{7, {}, 2, 100}), garbage);
  const Garbage read = Read<Garbage>(garbage);
  EXPECT_EQ(read.Uid, 7u);
  EXPECT_FALSE(read.Owner);
  EXPECT_EQ(read.Kind, 2);
  EXPECT_EQ(read.Amount, 100);
}

TEST(RecordTest, EveryKindOfMemberComesBack) {
  Everything written;
  written.Flag = true;
  written.Number = std::bit_cast<float>(0xFFC12345u);  // a number that is none, with a payload
  written.Text = "Grüße, 世界";
  written.Paint = Colour::Red;
  written.List = {{1, 2, -3, std::numeric_limits<int64_t>::min()}, {}, {4, 0, 5, 6}};
  written.Nested.Value = 8;
  written.Maybe = Parameter{9};
  written.Names = {"", "a"};
  written.Width = Size::Large;
  const Bytes bytes = BytesOf(written);
  const Everything read = Read<Everything>(bytes);
  // The records have no comparison of their own, so their bytes stand in for it.
  EXPECT_EQ(BytesOf(read), bytes);
  // Compared as bits, because such a number doesn't even equal itself.
  EXPECT_EQ(std::bit_cast<uint32_t>(read.Number), 0xFFC12345u);
  EXPECT_EQ(read.Text, written.Text);
  ASSERT_EQ(read.List.size(), 3u);
  EXPECT_EQ(read.List[0].Amount, written.List[0].Amount);
  EXPECT_EQ(read.List[2].Owner, 0u);  // a present zero is not an absent value
  EXPECT_EQ(read.Maybe->Value, 9);
  EXPECT_EQ(read.Width, Size::Large);
}

// The same record before a member was added and after one was dropped.
struct OldGarbage {
  uint32_t Uid = 3;
  int64_t Amount = 3;
  template <class V>
  void Keys(V& v) {
    v(1, Uid), v(4, Amount);
  }
};

// In a list the reader has to find the start of the next record.
struct News {
  std::vector<Garbage> List;
  template <class V>
  void Keys(V& v) {
    v(1, List);
  }
};
struct Olds {
  std::vector<OldGarbage> List;
  template <class V>
  void Keys(V& v) {
    v(1, List);
  }
};

TEST(RecordTest, OtherVersionsOfARecordAreRead) {
  // Keys 2 and 3 are unknown to OldGarbage. Their bytes must be skipped both before Amount and on
  // the way to the second record.
  const Olds olds = Read<Olds>(BytesOf(News{{{1, 2, 3, 4}, {5, 6, 7, 8}}}));
  ASSERT_EQ(olds.List.size(), 2u);
  EXPECT_EQ(olds.List[1].Uid, 5u);
  EXPECT_EQ(olds.List[1].Amount, 8);

  // Reading into a filled record overwrites only what the bytes contain. They lack keys 2 and 3,
  // so 11 and 12 stay, while Amount turns from 13 into 2.
  Garbage kept{0, 11, 12, 13};
  const Bytes old = BytesOf(OldGarbage{1, 2});
  ByteReader reader(old);
  FromByte(kept, reader);
  EXPECT_EQ(kept.Owner, 11u);
  EXPECT_EQ(kept.Kind, 12);
  EXPECT_EQ(kept.Amount, 2);
}

TEST(RecordTest, OfTwoEqualKeysTheFirstCounts) {
  // Key 1 appears twice, with 5 ending at 20 and 6 ending at 28.
  const Bytes bytes{2, 0, 1, 0, 20, 0, 0, 0, 1, 0, 28, 0, 0, 0, 5,
                    0, 0, 0, 0, 0,  0, 0, 6, 0, 0, 0,  0, 0, 0, 0};
  EXPECT_EQ(Read<Parameter>(bytes).Value, 5);
}

TEST(RecordTest, WhatLiesWithinItsBoundsIsRead) {
  // Parameter{5} with three bytes behind the value that belong to it, and one that doesn't.
  Bytes bytes{1, 0, 1, 0, 17, 0, 0, 0, 5, 0, 0, 0, 0, 0, 0, 0, 9, 9, 9, 7};
  ByteReader reader(bytes);
  Parameter read;
  FromByte(read, reader);
  EXPECT_EQ(read.Value, 5);
  // The end of 17 counts from byte 2, so the record stops at 19 although the value itself ended at
  // 16. The 7 is left for whoever reads next.
  EXPECT_EQ(reader.Position(), 19);
  EXPECT_EQ(reader.Size(), 20);
  // With the 2 bytes before the table, these ends lie at 7, 15 and 21, while the value starts at 8
  // and the buffer has 20 bytes.
  for (const uint8_t end : {5, 13, 19}) {  // before the value, within it, behind the last byte
    bytes[4] = end;
    ByteReader damaged(bytes);
    EXPECT_THROW(FromByte(read, damaged), std::out_of_range) << int{end};
  }
}

struct Wrong {
  bool A = false, B = false;
  template <class V>
  void Keys(V& v) {
    // A repeated key doesn't ascend either, and is refused when writing.
    v(2, A), v(2, B);
  }
};

TEST(RecordTest, KeysMustAscend) {
  EXPECT_THROW(BytesOf(Wrong{}), std::logic_error);
}

TEST(ByteReaderTest, FlagsAreTrueOnlyForOne) {
  const Bytes bytes{2, 1, 255, 0};
  ByteReader reader(bytes);
  EXPECT_FALSE(reader.ReadBoolean());
  EXPECT_TRUE(reader.ReadBoolean());
  std::optional<int32_t> value = 4;
  // Reads the 255. As a flag it isn't 1, so the value counts as absent and the earlier 4 is
  // cleared, without touching the bytes behind.
  ReadValue(reader, value);
  EXPECT_FALSE(value);
  EXPECT_EQ(reader.Position(), 3);
}

TEST(ByteReaderTest, NothingIsReadBeyondTheEnd) {
  const Bytes three{1, 2, 3};
  ByteReader reader(three);
  try {
    reader.ReadInt32();
    FAIL();
  } catch (const std::out_of_range& exception) {
    // The position is that of the first byte lacking, not the 0 where the number began.
    EXPECT_STREQ(exception.what(), "ByteReader:ReadByte out of range:ByteBuffer size:3 position:3");
  }
  // The number stands where a text has its length and a list its count. It must be checked against
  // the bytes that are left before it is used.
  for (const int32_t count : {-1, 1000, std::numeric_limits<int32_t>::max()}) {
    ByteWriter writer;
    writer.Write(count);
    writer.Write(std::string_view("12345678"));
    const Bytes bytes = writer.ToArray();
    EXPECT_THROW(ByteReader(bytes).ReadString(), std::out_of_range) << count;
    std::vector<Garbage> list;
    ByteReader lists(bytes);
    EXPECT_THROW(ReadValue(lists, list), std::out_of_range) << count;
  }
  ByteReader away(three);
  for (const int64_t position : {int64_t{-1}, int64_t{4}, std::numeric_limits<int64_t>::max()}) {
    // Setting a position never throws here; the next read does. With the largest one, adding to it
    // before the check would overflow.
    away.Position(position);
    EXPECT_THROW(away.ReadBoolean(), std::out_of_range) << position;
  }
}

TEST(ByteReaderTest, InvalidTextIsReplaced) {
  // Each stray byte gives one replacement character, and so does a sequence that is cut short,
  // like E4 B8. C0 80 is an overlong zero and ED A0 80 a surrogate, both forbidden in UTF-8, so
  // each of their bytes is replaced. The last case is valid and stays.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"a\xFFz", "a\uFFFDz"},
      {"\xC0\x80", "\uFFFD\uFFFD"},
      {"\xE4\xB8", "\uFFFD"},
      {"\xE4\xB8z", "\uFFFDz"},
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},
      {"\xF0\x9F\x98\x80", "\xF0\x9F\x98\x80"},
  };
  for (const auto& [bytes, text] : cases) {
    ByteWriter writer;
    writer.Write(bytes);
    EXPECT_EQ(ByteReader(writer.AsSpan()).ReadString(), text);
  }
}

// Damage ends in an error or in another record, never in a crash, a hang or a huge allocation.
TEST(RecordTest, DamagedRecordsAreSurvived) {
  Everything whole;
  whole.Text = "text";
  whole.List.resize(5);
  whole.Names = {"one", "two"};
  whole.Maybe.emplace();
  const Bytes sound = BytesOf(whole);
  uint64_t state = 12345;
  const auto random = [&](size_t below) {
    // The start value is fixed, so each run makes the same damage. The upper bits are used because
    // the lower ones of such a generator repeat quickly.
    state = state * 6364136223846793005u + 1442695040888963407u;
    return static_cast<size_t>((state >> 33) % below);
  };
  const uint8_t edges[] = {0, 1, 2, 0x7F, 0x80, 0xFF};
  int errors = 0;
  for (int round = 0; round < 50'000; ++round) {
    Bytes bytes = sound;
    // The limit is drawn again at each check, so one to four bytes are hit.
    for (size_t i = 0; i <= random(4); ++i) {
      bytes[random(bytes.size())] =
          round % 2 ? edges[random(6)] : static_cast<uint8_t>(random(256));
    }
    // In about a quarter of the rounds the end is cut off too, at times down to nothing.
    if (random(4) == 0) bytes.resize(random(bytes.size()));
    try {
      ByteReader reader(bytes);
      Everything read;
      FromByte(read, reader);
    } catch (const std::out_of_range&) {
      // Only this exception is expected. Another one, such as from a failed allocation, would fail
      // the test.
      ++errors;
    }
  }
  // Guards the test itself: if hardly any damage were noticed, the rounds would prove little.
  EXPECT_GT(errors, 10'000);
  // A record that lacks any part of its end, be it one byte, is never accepted.
  for (size_t size = 0; size < sound.size(); ++size) {
    const Bytes cut(sound.begin(), sound.begin() + static_cast<ptrdiff_t>(size));
    ByteReader reader(cut);
    Everything read;
    EXPECT_THROW(FromByte(read, reader), std::out_of_range) << size;
  }
}

TEST(Base64Test, RecordsTravelAsText) {
  const std::string text = ConvertToBase64String(Parameter{5});
  EXPECT_EQ(text, "AQABAA4AAAAFAAAAAAAAAA==");
  // 16 bytes are five groups of three and one byte, so the 24 characters end in two padding signs.
  EXPECT_EQ(GetBytesCount(text), 16);
  Garbage garbage{1, 2, 3, 4};
  FromBase64StringOverwrite(garbage, ConvertToBase64String(OldGarbage{8, 9}));
  EXPECT_EQ(garbage.Uid, 8u);
  // The old record has no key 3, so Kind keeps its value here too.
  EXPECT_EQ(garbage.Kind, 3);
}

TEST(Base64Test, OnlyBase64IsTaken) {
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"", ""}, {"YQ==", "a"}, {"YWI=", "ab"}, {"YW Jj\r\n", "abc"}, {"YWJjYQ==", "abca"}};
  for (const auto& [text, expected] : cases) {
    const Bytes bytes = FromBase64(text);
    EXPECT_EQ(std::string(bytes.begin(), bytes.end()), expected);
    // Text with blanks is accepted but never produced, so it can't come back the same.
    if (text.find(" ") == text.npos) {
      EXPECT_EQ(ToBase64(bytes), text);
    }
  }
  // Wrong are lengths that are no multiple of four, padding that is too long, alone or followed by
  // more, and the minus sign of the URL alphabet.
  for (const std::string_view text :
       {"YQ=", "YQ", "Y", "=", "====", "Y===", "YQ==YQ==", "YQ=a", "YW-j", "YWI=="}) {
    EXPECT_THROW(FromBase64(text), std::invalid_argument) << text;
  }
}

}  // namespace
}  // namespace persistence
