// A reply of 5 MB from its bytes to its values, against the three libraries by themselves.

#include "Benchmarks/Bench.h"
#include "Engine/Core/Format.h"
#include "Engine/Data/Ciphers.h"
#include "Engine/Data/Json.h"
#include "Project/Global/Managers/Security/SecurityUtil.h"

#include <openssl/evp.h>
#include <simdjson.h>
#include <zlib.h>

#include <malloc.h>
#include <random>

namespace
{
struct LargeReply
{
    LargeReply()
    {
        // Freed memory stays with the process, for both sides: the system's time for fresh pages varies too widely.
        mallopt(M_MMAP_MAX, 0);
        mallopt(M_TRIM_THRESHOLD, 256 << 20);

        std::minstd_rand chance;
        text = R"({"ResCode":0,"HeroList":[)";
        for (int id = 1; text.size() < 5'000'000; ++id)
            text += Format(R"({{"HeroID":{0},"Name":"Hero_{1}","Attack":{2},"Rate":0.{3},"SkillList":[{4},{5}]}},)", id,
                           chance() % 100'000, chance() % 1000, chance() % 100, chance() % 300, chance() % 300);
        text.back() = ']';
        text += '}';
        body = cipher.Encrypt(Ciphers::Gzip(text));
    }

    Json Decode() const { return Json::Parse(cipher.DecodeReply(body).value()).value(); }

    BenchApp app;
    SecurityUtil cipher;
    std::string text;
    Bytes body;
};

const uint8_t* Raw(const Bytes& bytes)
{
    return reinterpret_cast<const uint8_t*>(bytes.data());
}

// The libraries are told the sizes, so nothing is copied.
void BareReply(benchmark::State& state)
{
    const LargeReply reply;
    for (auto _ : state)
    {
        const auto packed = std::make_unique_for_overwrite<uint8_t[]>(reply.body.size() + Ciphers::AES_BYTES);
        const auto text = std::make_unique_for_overwrite<uint8_t[]>(reply.text.size() + simdjson::SIMDJSON_PADDING);
        int size = 0, rest = 0;
        EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
        EVP_DecryptInit(cipher, EVP_aes_128_ecb(), Raw(reply.cipher.Key()), nullptr);
        EVP_DecryptUpdate(cipher, packed.get(), &size, Raw(reply.body), int(reply.body.size()));
        EVP_DecryptFinal(cipher, packed.get() + size, &rest);
        EVP_CIPHER_CTX_free(cipher);

        z_stream stream{.next_in = packed.get(),
                        .avail_in = uInt(size + rest),
                        .next_out = text.get(),
                        .avail_out = uInt(reply.text.size())};
        inflateInit2(&stream, 16 + MAX_WBITS);
        inflate(&stream, Z_FINISH);
        inflateEnd(&stream);

        if (simdjson::dom::parser parser; parser.parse(text.get(), stream.total_out, false).error())
            return state.SkipWithError("the reply could not be read");
    }
}
BENCHMARK(BareReply);

void Reply(benchmark::State& state)
{
    const LargeReply reply;
    for (auto _ : state)
        benchmark::DoNotOptimize(reply.Decode().GetInt("ResCode"));
}
BENCHMARK(Reply);
LIMIT(Reply, 1.3, "BareReply");

// Lists and objects are opened when they are looked into: this is the cost when all of them are.
void ReplyWithEveryValueRead(benchmark::State& state)
{
    const LargeReply reply;
    for (auto _ : state)
    {
        const Json values = reply.Decode();
        for (const Json& hero : values.GetList("HeroList"))
            benchmark::DoNotOptimize(hero.GetList("SkillList").size());
    }
}
BENCHMARK(ReplyWithEveryValueRead);
} // namespace
