#pragma once

#include <QByteArray>

#include <memory>

struct evp_cipher_ctx_st;

// AES-256 in counter mode. What encrypt() gives is a fresh random 16-byte initial
// counter block and the ciphertext behind it. Nothing authenticates it: a wrong key
// gives wrong bytes, not a failure. An empty result is a failure, which is logged.
//
// One object serves one thread at a time; keep it for many calls.
class AesCrypt {
public:
    static constexpr qsizetype KeySize = 32;

    AesCrypt();
    ~AesCrypt();
    AesCrypt(const AesCrypt&) = delete;
    AesCrypt& operator=(const AesCrypt&) = delete;

    bool setPaddingEnabled(bool enabled);

    QByteArray encrypt(const QByteArray& data, const QByteArray& key);
    QByteArray decrypt(const QByteArray& data, const QByteArray& key);

    // For many small messages, whose initial counter blocks are drawn at once: drawing one costs
    // ten times as much as the encryption. The output takes IvSize bytes more than the data, which
    // may stand in its place there already.
    static constexpr int IvSize = 16;
    static QByteArray generateIvs(int count);
    bool encrypt(QByteArrayView data, const QByteArray& key, const char* iv, char* output);

    static QByteArray generateCryptKey();

private:
    bool canCipher(QByteArrayView data, const QByteArray& key, qsizetype minimumSize) const;
    bool cipher(const char* input, qsizetype size, const QByteArray& key, const char* iv, char* output,
                bool encrypting);

    struct ContextDeleter {
        void operator()(evp_cipher_ctx_st* context) const;
    };
    std::unique_ptr<evp_cipher_ctx_st, ContextDeleter> m_ctx;
};
