#include "export/pdf/CodiceABarre.h"

#include <zint.h>

#include <memory>

using namespace Qt::StringLiterals;

namespace {
/// 0 where the text can't be of this kind.
int getSimbologia(const QString &codifica, QByteArray &dati)
{
    static const QHash<QString, int> simbologie{
        {u"std25"_s, BARCODE_C25IND},    {u"int25"_s, BARCODE_C25INTER},  {u"code11"_s, BARCODE_CODE11},
        {u"code39"_s, BARCODE_CODE39},   {u"code93"_s, BARCODE_CODE93},   {u"code128"_s, BARCODE_CODE128},
        {u"codabar"_s, BARCODE_CODABAR}, {u"msi"_s, BARCODE_MSI_PLESSEY}, {u"datamatrix"_s, BARCODE_DATAMATRIX},
    };
    if (codifica == "ean8"_L1 || codifica == "ean13"_L1) {
        // With or without its check digit. Other lengths would be padded into the code of some other article.
        const qsizetype cifre = dati.size();
        return cifre == 8 || cifre == 13                   ? BARCODE_EANX_CHK
               : cifre == (codifica == "ean8"_L1 ? 7 : 12) ? BARCODE_EANX
                                                           : 0;
    }
    if (codifica == "codabar"_L1 && !QByteArrayView("ABCDabcd").contains(dati.front()))
        dati = 'A' + dati + 'B'; // its start and stop signs
    return simbologie.value(codifica);
}
} // namespace

CodiceABarre CodiceABarre::crea(const QString &testo, const QString &codifica)
{
    QByteArray dati = testo.trimmed().toUtf8();
    const int simbologia = dati.isEmpty() ? 0 : getSimbologia(codifica, dati);
    const std::unique_ptr<zint_symbol, decltype(&ZBarcode_Delete)> simbolo(ZBarcode_Create(), &ZBarcode_Delete);
    if (simbologia == 0 || !simbolo)
        return {};
    simbolo->symbology = simbologia;
    simbolo->input_mode = UNICODE_MODE;
    simbolo->show_hrt = 0;
    simbolo->guard_descent = 0;
    simbolo->output_options = BARCODE_NO_QUIET_ZONES; // the paper around it is
    const auto *byte = reinterpret_cast<const unsigned char *>(dati.constData());
    if (ZBarcode_Encode_and_Buffer_Vector(simbolo.get(), byte, int(dati.size()), 0) >= ZINT_ERROR)
        return {};

    const zint_vector &disegno = *simbolo->vector;
    CodiceABarre codice;
    if (simbologia == BARCODE_DATAMATRIX)
        codice.proporzione = disegno.width / disegno.height;
    for (const zint_vector_rect *barra = disegno.rectangles; barra; barra = barra->next) {
        codice.barre.emplace_back(barra->x / disegno.width, barra->y / disegno.height, barra->width / disegno.width,
                                  barra->height / disegno.height);
    }
    return codice;
}
