#include "objects/ordini/Ordine.h"

#include "common/immagini/HelperFirma.h"
#include "common/testi/MCatalogo.h"

#include <QBuffer>

using namespace Qt::StringLiterals;

namespace {
/// An order as the older signature files know it. They are only read.
class OrdineFirmato : public IOrdineFirmabile
{
public:
    explicit OrdineFirmato(const Ordine &ordine) : m_ordine(ordine) { }

    QString getId() const override { return m_ordine.getId(); }
    double getTotaleScontato() override { return m_ordine.getTotaleScontato(); }
    void setFirmaBD(const QImage &, uint) override { }
    bool isOrdineEsistente(const QString &id) const override
    {
        return !ResolverGenerico::getInstance()
                    .getValoriCampoQuery(u"SELECT 1 FROM ordini WHERE id = ?"_s, {id})
                    .isEmpty();
    }

private:
    const Ordine &m_ordine;
};
} // namespace

void Ordine::caricaFirme() const
{
    if (m_rigaDelleFirme.isEmpty())
        return;
    ResolverGenerico::getInstance().perOgniRiga(u"SELECT firma1, firma2 FROM ordini WHERE id = ?"_s, {m_rigaDelleFirme},
                                                [this](const Riga &riga) {
                                                    m_firma1 = riga.getTesto(0);
                                                    m_firma2 = riga.getTesto(1);
                                                });
    m_rigaDelleFirme.clear();
}

const QString &Ordine::getFirma1() const
{
    caricaFirme();
    return m_firma1;
}

void Ordine::setFirma1(const QString &firma)
{
    caricaFirme();
    m_firma1 = firma;
}

const QString &Ordine::getFirma2() const
{
    caricaFirme();
    return m_firma2;
}

void Ordine::setFirma2(const QString &firma)
{
    caricaFirme();
    m_firma2 = firma;
}

void Ordine::setFirmaBD(const QImage &firma, uint indice)
{
    if (indice != 1 && indice != 2)
        throw Errore(u"Indice firma non valido"_s);
    QBuffer png;
    firma.save(&png, "PNG");
    (this->*(indice == 1 ? &Ordine::setFirma1 : &Ordine::setFirma2))(QString::fromLatin1(png.data().toBase64()));
}

void Ordine::getFirmaBDAsincrono(uint indice, const ProgressListenerPtr &listener) const
{
    try {
        const QString testo = indice == 1 ? getFirma1() : indice == 2 ? getFirma2() : QString();
        if (!testo.isEmpty())
            HelperFirma::caricaFirmaStringAsincrono(testo, listener);
        else if (indice == 1)
            HelperFirma::caricaFirmaLegacy(std::make_shared<OrdineFirmato>(*this), listener);
        else
            throw Errore(M::m(MCatalogo::HELPERFIRMA_ERRORE));
    } catch (const std::exception &errore) {
        if (listener)
            listener->errore(Errore::da(errore));
    }
}

bool Ordine::isFirmato() const
{
    OrdineFirmato firmato(*this);
    return !getFirma1().isEmpty() || HelperFirma::isFirmatoLegacy(&firmato);
}
